import type { MarketArea } from '@/api/system/front/decoVillageMarketArea'
import { ids, refuse, type Ask } from '../../core'
import { regionsBelow, type Region } from '../address/regions'
import { fieldsOf, isWithin, passes, pathTo, placeOf, SONGYANG, townsOfSongyang } from './places'

export const MARKETS = { whole: 31, songyang: 32, large: 33 }
const LARGE = 5000

/** Whole districts of 浙江, until there are enough areas. */
function largeMarket() {
  const paths: Region[][] = []
  function walk(path: Region[]) {
    if (paths.length >= LARGE) return
    paths.push(path)
    for (const region of regionsBelow(path.at(-1)!.regionCode)) walk([...path, region])
  }
  walk(pathTo(SONGYANG).slice(0, 1))
  return paths
}

function pathsOf({ world, data }: Ask): Region[][] {
  const decoId = Number(data.decoId)
  if (decoId === MARKETS.large) return largeMarket()
  const all = [
    ...world.stores.filter((store) => !store.closed).map(placeOf),
    ...townsOfSongyang().slice(0, 6).map(pathTo),
  ]
  if (decoId === MARKETS.songyang) return all.filter((path) => passes(path, SONGYANG))
  return decoId === MARKETS.whole ? all : refuse(255, '村墟不存在')
}

/** Rows of the asked level name all above them too. */
function treeOf(paths: Region[][], level: number, from: number): MarketArea[] {
  const groups = new Map<string, Region[][]>()
  for (const path of paths) {
    const code = path[level - 1]?.regionCode
    if (code) (groups.get(code) ?? groups.set(code, []).get(code)!).push(path)
  }
  return [...groups.values()].map((own) => ({
    ...fieldsOf(own[0].slice(from, level)),
    children: treeOf(own, level + 1, level),
  }))
}

export function marketAreas(ask: Ask) {
  const districts = ids(ask.data.areaCodes)
  const paths = pathsOf(ask).filter(
    (path) => isWithin(path, ask.data) && (!districts.length || districts.some((code) => passes(path, code))),
  )
  return treeOf(paths, Number(ask.data.currentLevel) || 1, 0)
}
