/*
 * Answers a request for a market's areas with a nested tree. The market id selects a list of
 * paths, each running from the province downwards; the areas chosen in the request then narrow the
 * list, and the rest is grouped level by level.
 */
import type { MarketArea } from '@/api/system/front/decoVillageMarketArea'
import { ids, refuse, type Ask } from '../../core'
import { regionsBelow, type Region } from '../address/regions'
import { fieldsOf, isWithin, passes, pathTo, placeOf, SONGYANG, townsOfSongyang } from './places'

export const MARKETS = { whole: 31, songyang: 32, large: 33 }
const LARGE = 5000

/** Returns the first 5000 areas of 浙江, for testing a very long list. */
function largeMarket() {
  const paths: Region[][] = []
  function walk(path: Region[]) {
    // Checked on entry, and one call adds at most one path, so the list never exceeds the limit. A
    // parent always comes before the areas below it.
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

/** Builds the tree of areas from `level` down. The top rows also name the areas above them. */
function treeOf(paths: Region[][], level: number, from: number): MarketArea[] {
  // Paths that end above this level are skipped. Once none reaches it, the result is an empty
  // list, which ends the recursion.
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
  // With level 3, a top row names province, city and district, while its children name just their
  // own level.
  return treeOf(paths, Number(ask.data.currentLevel) || 1, 0)
}
