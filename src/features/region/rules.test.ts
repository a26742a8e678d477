/*
 * Checks the rules of the activity, headline and market pages by passing in queries and comparing
 * the resulting addresses, parameters, titles and levels. Where one page opens another, the
 * address is parsed back into a query, which shows what the next page will work with. The link
 * tests at the end replace the router's navigation with a recorder; they share `opened`, which is
 * cleared before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { formatAddress, parseAddress, router, type Address } from '@/platform/page'
import { openBanner } from './activity/links'
import * as activity from './activity/scope'
import { openHeadlineLink } from './headlines/links'
import { detailTitle, queryBelow, withLooks } from './headlines/rules'
import * as market from './market/levels'
import { activityShare } from './shared/share'

const queryOf = (address: Address) => parseAddress(address).query
const area = { usualRegionCode: 'X', usualRegionName: '某地' }

test('an area’s page requests the same data, whether its tile or the area list has opened it', () => {
  const district = { active_id: '1', type: '4', province_id: 'P', city_id: 'C', area_id: 'D' }
  const asked = { usualId: '1', provinceCode: 'P', cityCode: 'C', areaCode: 'D', townCode: 'X' }
  // The two pages carry the code differently: the tile fills `street_id`, the area list leaves it
  // empty. `scopeOf` must still find X for both, or the same town would load different data
  // depending on the way to it.
  const [tile, listed] = [activity.areaPage, activity.listedAreaPage].map((page) => queryOf(page(district, area)))
  expect([tile.street_id, listed.street_id]).toEqual(['X', ''])
  for (const next of [tile, listed]) expect(activity.askedFor(activity.scopeOf(next))).toEqual(asked)
})

test('"back" opens the activity’s first page only from a province that was opened by its tile', () => {
  // In order: a tile tapped without any type in the query, the same area opened from the list, and
  // a tile tapped on a page of type 2. Only the first may go back to the entry page.
  const pages = [activity.areaPage({}, area), activity.listedAreaPage({}, area), activity.areaPage({ type: '2' }, area)]
  expect(pages.map(queryOf).map(activity.backsToEntry)).toEqual([true, false, false])
})

test('the share text of an activity with long rules is short enough for WeChat', () => {
  const { desc } = activityShare(activity.askedFor(activity.scopeOf({ active_id: '1' })), {
    customerRuleDesc: `<p>${'规则'.repeat(2000)}</p>`,
  })
  // Counts bytes, because the limit is in bytes and `length` would count characters. The rules
  // have 4000 characters; the 300 that are kept take three bytes each in UTF-8, 900 in total.
  expect(new TextEncoder().encode(desc).length).toBeLessThan(1024)
})

/** Nested areas, one of each level, from this level down. */
const chain = (level: number): object[] =>
  level > 6 ? [] : [{ [market.LEVELS[level - 1].code]: `L${level}`, children: chain(level + 1) }]

// Type 2 shows four levels, so it ends at level 5. Type 7 lies beyond the six levels: its lists
// stay empty, and the shops use the query's village code, with the level capped at 7. The empty
// type is the entry page: it lists from level 1, and its shops belong to the lowest filled level,
// 6.
test.each([
  // page type, shown levels, levels shown beside headlines, parameters of the shops, area of the goods
  ['1', [1, 2, 3, 4, 5, 6], [1], ['L1', 2], undefined],
  ['2', [2, 3, 4, 5], [2], ['L2', 3], undefined],
  ['3', [3, 4, 5], [3], ['L3', 4], undefined],
  ['4', [4], [4], ['L4', 5], undefined],
  ['5', [5], [5], ['L5', 6], 'T'],
  ['6', [6], [6], ['L6', 7], 'M'],
  ['7', [], [], ['V', 7], 'V'],
  ['', [1, 2, 3, 4, 5, 6], [1], ['L6', 7], undefined],
])('a market of type "%s" shows levels %j', (type, levels, besideHeadlines, [areaCode, currentLevel], goodsArea) => {
  // With `showLevel` 1, no level is filtered out for being too high. The three codes let the goods
  // of types 5 to 7 find the area one level above the page's type; up to type 4 no area is sent.
  const query = { type, showLevel: '1', townCode: 'T', communityCode: 'M', villageCode: 'V' }
  const top = market.areasAsked(query).currentLevel
  const lists = market.listsOf(chain(top), top)
  const shown = (hasHeadlines: boolean) => market.shownLevels(query, lists, hasHeadlines).map(({ level }) => level)
  expect(shown(false)).toEqual(levels)
  // Beside headlines only the page's own level remains. The entry page has no type, so `showLevel`
  // decides and level 1 stays.
  expect(shown(true)).toEqual(besideHeadlines)
  expect(market.shopsAsked(query, lists)).toMatchObject({ areaCode, currentLevel })
  expect(market.goodsAsked(query, '1').areaCode).toBe(goodsArea)
})

test('an area list shows each code once, and its shared link contains the encoded title', () => {
  // The first name of a repeated code wins, so 乙 is dropped. B has no name and gets an empty one
  // instead of "undefined".
  const rows = [{ cityCode: 'A', cityName: '甲' }, { cityCode: 'B' }, { cityCode: 'A', cityName: '乙' }]
  expect(market.distinctAreas(rows, 2).map(({ code, name }) => code + name)).toEqual(['A甲', 'B'])
  // The title may arrive plain or already encoded. It is decoded before it is encoded, otherwise
  // the second form would turn every % into %25.
  for (const xuName of ['区/县', '%E5%8C%BA%2F%E5%8E%BF'])
    expect(market.areaListShare({ xuName }).link).toContain('&xuName=%E5%8C%BA%2F%E5%8E%BF&')
})

// The pattern is anchored at the end, so it also fixes the order of the keys, with `type` last.
test('a shared market link opens the market’s top level', () =>
  expect(market.marketShare({ decoId: '31', indexMark: '1_0', showLevel: '4' }).link).toMatch(/&showLevel=4&type=4$/))

// Without a type in the query, the level has to fall back to `showLevel`; `levelOf` would give 0
// here.
test('a market that was opened by a shared link shows the headlines of its top level', () =>
  expect(queryOf(market.headlinesPage({ decoId: '31', showLevel: '4' }))).toMatchObject({ currentLevel: '4' }))

test('the next level’s headlines get the area codes above, but no village or shop; "999+" views stay', () => {
  const query = { jumpType: 'cunxu', levelType: '2', showLevel: '1', provinceCode: 'P', villageCode: 'V', storeId: '9' }
  // Going down from level 2 raises `showLevel` to 2 and `levelType` to 3, and the region code C
  // also becomes the city code. `toEqual` ignores keys that are undefined, so a dropped code may
  // remain as an undefined key.
  expect(queryBelow(query, { id: 1, title: '', regionCode: 'C' }, 5)).toEqual({
    ...{ jumpType: 'cunxu', tagId: 5, showLevel: 2, levelType: 3, currentLevel: 3 },
    ...{ regionCode: 'C', provinceCode: 'P', cityCode: 'C' },
  })
  expect([withLooks(41, 1), withLooks('999+', 1)]).toEqual([42, '999+'])
})

test.each<[Record<string, string>, string]>([
  [{ levelType: '3' }, '区墟头条'],
  [{ levelType: '7' }, '自然村头条'],
  [{ jumpType: 'wangdian' }, '网店头条'],
  [{ jumpType: 'shouye' }, '头条'],
])('a headline’s page with %j has the title "%s"', (query, title) => expect(detailTitle(query)).toBe(title))

let opened = ''
beforeEach(() => {
  opened = ''
  // Parsing and formatting again brings text and object addresses into one form for comparison. No
  // page is really opened.
  vi.spyOn(router, 'navigate').mockImplementation((to) => ((opened = formatAddress(parseAddress(to))), null))
})

// An empty `productId` gives way to the default product, and the rank page needs no data, so
// broken JSON does not stop it. A script address and an `ad_active` without details open nothing.
test.each([
  ['webShop', '{"url":"","info":113}', '/standard/store/shopHomePage?vid=113'],
  [
    'goods',
    '{"url":5,"info":{"productId":"","defaultProductId":88}}',
    '/standard/product/detail?productId=88&goodsId=5',
  ],
  ['rank', '{broken', '/standard/rank/aggr'],
  ['url', '{"url":"javascript:alert(1)"}', ''],
  ['voucher_center', '""', 'login'],
  ['ad_active', '{}', ''],
])('a headline of type %s with %s opens "%s"', (urlType, urlInfo, address) => {
  // The callback stands in for the login step, so `opened` becomes "login" only if the link asks
  // for it.
  openHeadlineLink({ id: 1, title: '', urlType, urlInfo }, () => (opened = 'login'))
  expect(opened).toBe(address)
})

// The category comes from `linkUrl` (7), not from the `categoryId` 1 in the data, whereas the
// activity takes its id from `info`. Entries without usable details open nothing.
test.each([
  ['{"url_type":"category","info":{"categoryId":1}}', '/standard/product/list?categoryId=7'],
  ['{"url_type":"putong_active","info":{"seckillId":2}}', '/region/active/index/index?active_id=2'],
  ['{"url_type":"draw"}', ''],
  ['{"url_type":"cunxu"}', ''],
  ['no JSON', ''],
])('a guest’s tap on the banner %s opens "%s"', (data, address) => {
  openBanner({ bannerImagePath: '', data, linkUrl: '7' })
  expect(opened).toBe(address)
})
