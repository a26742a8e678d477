import { shallowRef } from 'vue'
import { regionGetRegionByParentCode } from '@/api/system/front/region'
import { dataOf } from '@/utils/request'
import { orNothing } from '../shared/client'

export interface Place {
  regionCode: string
  regionName: string
}

export const LEVELS = ['province', 'city', 'district', 'town'] as const

/** Loads the places below a parent; null or an empty list if it has none. Returns undefined if the service fails. */
export async function regionChildren(level: number, parentCode = ''): Promise<Place[] | null | undefined> {
  const rows = await orNothing(dataOf(regionGetRegionByParentCode({ parentCode, regionLevel: level }), null))
  return Array.isArray(rows) || (rows === null && parentCode) ? rows : undefined
}

/** Preselects a place in a newly loaded list. */
type Preset = (list: Place[], level: number) => Place | undefined

/** Chooses places level by level. Ignores responses to earlier choices. After a failure, `retry` goes on from there. */
export function useRegionChain(
  depth: number,
  lookUp: (level: number, parent?: Place) => Promise<Place[] | null | undefined>,
) {
  const chosen = shallowRef<Place[]>([])
  const lists = shallowRef<Place[][]>([])
  const loading = shallowRef(false)
  const retry = shallowRef<() => unknown>()
  let turn = 0

  /** Loads the lists from a level down. Returns false if another choice was made meanwhile. */
  async function descend(from: number, preset?: Preset) {
    const own = ++turn
    retry.value = undefined
    for (let level = from; level < depth && chosen.value.length >= level; level++) {
      loading.value = true
      const found = await lookUp(level, chosen.value[level - 1])
      if (own !== turn) return false
      if (found === undefined) {
        retry.value = () => descend(level, preset)
        break
      }
      const list = found ?? []
      lists.value = [...lists.value.slice(0, level), list]
      const place = preset?.(list, level)
      chosen.value = [...chosen.value.slice(0, level), ...(place ? [place, ...chosen.value.slice(level + 1)] : [])]
    }
    loading.value = false
    return true
  }

  function choose(level: number, place?: Place, preset?: Preset) {
    chosen.value = [...chosen.value.slice(0, level), ...(place ? [place] : [])]
    lists.value = lists.value.slice(0, level + 1)
    return descend(level + 1, preset)
  }

  /** Loads all levels again. The `known` places stay chosen until the lists confirm or replace them. */
  function restore(preset: Preset, known: Place[] = []) {
    chosen.value = known
    lists.value = []
    return descend(0, preset)
  }

  return { chosen, lists, loading, retry, choose, restore }
}
