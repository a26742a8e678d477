import { appSettings } from '@/config/settings'
import { storage } from '@/platform/storage'
import { LEVELS, type Place } from './chain'

const AREA_LEVELS = [...LEVELS, 'village']

export const storedArea = () => ({
  town: storage.get<string>('wc_town') || undefined,
  village: storage.get<string>('wc_village') || undefined,
})

/** Finds the home region of the settings (`jobsHomeRegion`) in a list of places. */
export const homePlace = (list: Place[], level: number) =>
  list.find(({ regionName }) => regionName === appSettings.jobsHomeRegion[level])

export function storedPlace(list: Place[], level: number) {
  const stored = storage.get<Record<string, string>>('wc_region') ?? {}
  const name = AREA_LEVELS[level]
  const [regionName, regionCode] = [stored[name], stored[`${name}Code`]]
  if (name === 'village') return regionName ? { regionName, regionCode } : undefined
  return (
    list.find((place) => regionCode && place.regionCode === regionCode) ??
    list.find((place) => place.regionName === regionName) ??
    homePlace(list, level)
  )
}

/** Stores the chosen town. Removes a village of another town, which would hide the new town's jobs. */
export function storeTown(town: string, village?: string) {
  if (village || town !== storage.get('wc_town')) storage.set('wc_village', village)
  storage.set('wc_town', town)
}

/** Stores the chosen area; no places means all areas. Returns whether it can be read back. */
export function storeArea(places: Place[]) {
  const region = AREA_LEVELS.flatMap((name, level) => [
    [name, places[level]?.regionName ?? ''],
    [`${name}Code`, places[level]?.regionCode ?? ''],
  ])
  const values = {
    wc_region: places.length ? Object.fromEntries(region) : undefined,
    wc_town: places[3]?.regionName,
    wc_village: places[4]?.regionName,
  }
  return Object.entries(values).every(([key, value]) => {
    storage.set(key, value)
    return JSON.stringify(storage.get(key)) === JSON.stringify(value)
  })
}
