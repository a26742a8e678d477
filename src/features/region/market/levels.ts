import type { AreaLevel, MarketArea } from '@/api/system/front/decoVillageMarketArea'
import { safeDecode, type Address, type Query } from '@/platform/page'
import { logoPicture, type ShareInfo } from '../shared/share'

const row = (key: AreaLevel, word: string, lists: number, title = `${word}墟`) =>
  ({ code: `${key}Code`, name: `${key}Name`, word, title, lists }) as const

/** Area levels 1 to 6. `lists` is the number of levels that a page of this level shows, including its own. */
export const LEVELS = [
  row('province', '省份/州', 6),
  row('city', '城市', 4),
  row('area', '区/县', 3),
  row('town', '镇/街道', 1),
  row('community', '村/居委会', 1),
  row('village', '自然村', 1, '自然村'),
]
/** Level of a page with the shops of one natural village (自然村). */
export const SHOPS_LEVEL = 7
const [DISTRICT, TOWN] = [3, 4]

export const MARKET_TITLE = '村墟网店'
const MARKET_PAGE = '/region/active/village_market/index'
const WHOLE = { current: 1, pageSize: 10_000 }

export interface Area {
  level: number
  code: string
  name: string
}

/** One list of areas for each of the levels 1 to 6. */
export type AreaLists = Area[][]

/** Returns the page's level, or 0 if the link only names the market's top level (`showLevel`). */
export const levelOf = ({ type }: Query) => Number(type) || 0
/** Returns the page's level, or else the market's top level. */
export const namedLevel = ({ type, showLevel }: Query) => type || showLevel

const marketOf = ({ decoId, indexMark, showLevel }: Query) => ({ decoId, indexMark, showLevel })

/** Returns the codes of the chosen areas in a query, down to the `lowest` level. */
export const codesIn = (query: Query, lowest = LEVELS.length): Query =>
  Object.fromEntries(LEVELS.slice(0, lowest).flatMap(({ code }) => (query[code] ? [[code, query[code]]] : [])))

/** Returns the page's area as `[[query key, code]]`. Empty on the entry page and in a natural village. */
const chosenIn = (query: Query) => Object.entries(codesIn(query, 5)).slice(-1)

function areaOf(item: MarketArea, level: number): Area {
  const { code, name } = LEVELS[level - 1]
  return { level, code: item[code] ?? '', name: item[name] ?? '' }
}

export function listsOf(items: MarketArea[], top: number): AreaLists {
  const lists: AreaLists = LEVELS.map(() => [])
  const end = top + (LEVELS[top - 1]?.lists ?? 0)
  function take(items: MarketArea[] | null | undefined, level: number) {
    if (level >= end) return
    for (const item of items ?? []) {
      lists[level - 1].push(areaOf(item, level))
      take(item.children, level + 1)
    }
  }
  take(items, top)
  return lists
}

/** Returns the areas of a level, each code only once. */
export function distinctAreas(items: MarketArea[], level: number): Area[] {
  const seen = new Set<string>()
  if (!LEVELS[level - 1]) return []
  return items.map((item) => areaOf(item, level)).filter(({ code }) => !seen.has(code) && seen.add(code))
}

/** Returns the levels that the page shows. If it has headlines, there is only room for its own level. */
export const shownLevels = (query: Query, lists: AreaLists, hasHeadlines: boolean) =>
  lists
    .map((areas, at) => ({ areas, level: at + 1, title: LEVELS[at].title }))
    .filter(({ areas, level }) => areas.length && Number(query.showLevel) <= level)
    .filter(({ level }) => !hasHeadlines || level === Number(namedLevel(query)))

const codeText = (areas: Area[] = []) => areas.map(({ code }) => code).join(',')

export const areasAsked = (query: Query) => ({
  ...marketOf(query),
  ...WHOLE,
  currentLevel: levelOf(query) || 1,
  ...codesIn(query, 5),
  areaCodes: query.areaCodes || undefined,
})

export const headlinesAsked = (query: Query) => ({
  ...marketOf(query),
  ...WHOLE,
  currentLevel: namedLevel(query),
  ...codesIn(query),
})

/** Returns the parameters for loading the shops: the codes of the shown areas, and the level below them. */
export function shopsAsked(query: Query, lists: AreaLists) {
  const { decoId, indexMark, showLevel: areaLevel } = query
  const level = levelOf(query) || ([6, 5, 4].find((one) => lists[one - 1]?.length) ?? 5)
  const areaCode = level === SHOPS_LEVEL ? (query.villageCode ?? '') : codeText(lists[level - 1])
  return { decoId, indexMark, areaLevel, areaCode, currentLevel: Math.min(SHOPS_LEVEL, level + 1) }
}

export function goodsAsked(query: Query, storeIds: string) {
  const { decoId, indexMark, showLevel: areaLevel, type: currentLevel } = query
  const above = levelOf(query) > TOWN ? LEVELS[levelOf(query) - 2] : undefined
  return { decoId, indexMark, areaLevel, currentLevel, storeIds, areaCode: above && query[above.code] }
}

export const tilePicture = (level: number, at: number) => `active/img_cunxu_small/${level}-${Math.min(at, 2)}@2x.png`

export const areaPage = (query: Query, { level, code, name }: Area, fromPage?: 'area_info'): Address => ({
  path: MARKET_PAGE,
  query: { ...marketOf(query), type: level + 1, fromPage, area_name: name, [LEVELS[level - 1].code]: code },
})

export const areaListPage = (query: Query, level: number, lists: AreaLists): Address => ({
  path: '/region/active/village_market/area_info',
  query: {
    ...marketOf(query),
    showTypeLevel: level,
    xuName: LEVELS[level - 1].word,
    type: level,
    ...Object.fromEntries(chosenIn(query)),
    areaCodes: level === TOWN ? codeText(lists[DISTRICT - 1]) : undefined,
  },
})

const placeOf = ({ decoId, indexMark, ...query }: Query) => ({ decoId, indexMark, currentLevel: namedLevel(query) })

export const shopListPage = (query: Query, lists: AreaLists): Address => ({
  path: '/standard/store/list',
  query: { ...placeOf(query), areaCode: shopsAsked(query, lists).areaCode },
})

export const goodsListPage = (query: Query, storeIds: string): Address => ({
  path: '/standard/product/list',
  query: { ...placeOf(query), areaCode: chosenIn(query)[0]?.[1], storeIds },
})

export const headlinesPage = (query: Query): Address => ({
  path: '/extra/headlines/list',
  query: {
    jumpType: 'cunxu',
    titleType: 2,
    ...marketOf(query),
    levelType: namedLevel(query),
    currentLevel: namedLevel(query),
    ...codesIn(query),
  },
})

function shareOf(page: string, query: Query, keys: string[]): ShareInfo {
  const pairs = keys.map((key) => `${key}=${encodeURIComponent(safeDecode(query[key])).replaceAll('%2C', ',')}`)
  return { title: MARKET_TITLE, imgUrl: logoPicture(), link: `region/active/village_market/${page}?${pairs.join('&')}` }
}

export const marketShare = (query: Query) =>
  shareOf('index', { ...query, type: query.showLevel }, ['decoId', 'indexMark', 'showLevel', 'type'])

export const areaListShare = (query: Query) =>
  shareOf('area_info', query, [
    ...['indexMark', 'showLevel', 'decoId', 'showTypeLevel', 'xuName', 'type'],
    ...(query.areaCodes ? ['areaCodes'] : []),
  ])
