import type { Call } from '../../core'
import { placesIn, regionOf, regionsBelow, type Region } from '../address/regions'
import type { Store } from '../shop/records'

export const SONGYANG = placesIn('浙江省丽水市松阳县')[2].regionCode
export const LEVEL_KEYS = ['province', 'city', 'area', 'town', 'community', 'village'] as const

const paths = new Map<string, Region[]>()

/** Returns an area with all areas above it, the province first. */
export function pathTo(code: string | number): Region[] {
  const region = !paths.has(`${code}`) && regionOf(code)
  if (region) paths.set(`${code}`, [...pathTo(region.parentCode), region])
  return paths.get(`${code}`) ?? []
}

/** Returns a shop's areas down to the natural village. Missing levels are filled with their first area. */
export function placeOf({ districtCode, townCode, committeeCode, villageCode }: Store): Region[] {
  const path = [...pathTo(villageCode || committeeCode || townCode || districtCode)]
  while (path.length) {
    const [first] = regionsBelow(path.at(-1)!.regionCode)
    if (!first) break
    path.push(first)
  }
  return path
}

export const passes = (path: Region[], code: unknown) => path.some(({ regionCode }) => regionCode === code)
export const liesIn = (store: Store, code: unknown) => passes(placeOf(store), code)

/** Whether a path goes through every area that the request has chosen. */
export const isWithin = (path: Region[], data: Call['data']) =>
  LEVEL_KEYS.every((key) => !data[`${key}Code`] || passes(path, data[`${key}Code`]))

/** Returns the areas of one level on these paths, without duplicates. */
export const areasAt = (all: Region[][], level: number) => [
  ...new Map(all.flatMap((path) => (path[level - 1] ? [[path[level - 1].regionCode, path[level - 1]]] : []))).values(),
]

export const fieldsOf = (path: Region[]): Record<string, string> =>
  Object.fromEntries(
    path.flatMap(({ regionCode, regionName, regionLevel }) => [
      [`${LEVEL_KEYS[regionLevel - 1]}Code`, regionCode],
      [`${LEVEL_KEYS[regionLevel - 1]}Name`, regionName],
    ]),
  )

export const townsOfSongyang = () =>
  regionsBelow(SONGYANG)
    .slice(0, 12)
    .map(({ regionCode }) => regionCode)

/** Broken logo on purpose, to show the fallback. */
const BROKEN_LOGO = 110

export const storeTile = ({ guest }: Pick<Call, 'guest'>, { storeId, storeName, storeLogo, storeBanner }: Store) => ({
  storeId,
  storeName,
  storeLogoUrl: storeId === BROKEN_LOGO ? '/img/upload/gone' : storeLogo,
  storeBackdropUrl: storeBanner.split('?')[0],
  isFollow: guest()?.followStoreIds.includes(storeId) ? 1 : 0,
})
