/*
 * Checks the small rules behind the points mall's decoration: prices on cards, rows of sub-labels,
 * banners, the opening picture and links. Most cases sit right at a limit, so a changed comparison
 * makes one of them fail.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { router } from '@/platform/page'
import { diyNavToOfIntegral, openPointsLink } from './pointsLinks'
import { pointsPrice } from './pointsPrice'
import { grantOpenScreen, readBanners, subLabelTiles } from './rules'

beforeEach(() => localStorage.clear())
// Without this, the fixed clock and the replaced `navigate` would stay in place for later tests.
afterEach(() => vi.restoreAllMocks())

// The limit counts the raw values, not the formatted text: '1234567890' and '100.5' have 15
// characters together and lose the amount, while one digit fewer gives 14 and still fits.
it.each([
  [{ integralPrice: 1500, cashPrice: 9.9 }, '1500', '¥9.90'],
  [{ integralPrice: 1500, cashPrice: 0 }, '1500', ''],
  [{ integralPrice: 0, cashPrice: '12' }, '', '¥12.00'],
  [{ integralPrice: 1234567890, cashPrice: 100.5 }, '1234567890', '¥...'],
  [{ integralPrice: 123456789, cashPrice: 100.5 }, '123456789', '¥100.50'],
  [{}, '', ''],
])('a card shows the price %o as points "%s" and money "%s"', (goods, points, cash) => {
  expect(pointsPrice({ goodsName: '', ...goods })).toEqual({ points, cash })
})

// Four sub-labels fit in a row of five. From five on, the link takes the last place, leaving 4 of
// 5, and from ten on there are two rows, leaving 9 of 10.
it.each([
  [4, 4, false],
  [5, 4, true],
  [9, 4, true],
  [10, 9, true],
  [30, 9, true],
])('of %i sub-labels, %i are shown, with a link to all of them: %s', (count, shown, more) => {
  const children = Array.from({ length: count }, (_, labelId) => ({ labelId, labelName: '' }))
  const tiles = subLabelTiles(children)
  expect([tiles.shown.length, tiles.more]).toEqual([shown, more])
})

it('banners are read from JSON, and invalid JSON gives none', () => {
  const banner = { imgUrl: 'a.png', bg_color: '#f00', link_type: 'goods', link_value: 3 }
  // The second banner has no picture, so it is left out.
  expect(readBanners(JSON.stringify([banner, { ...banner, imgUrl: '' }]))).toEqual([
    { img: 'a.png', bg_color: '#f00', url_type: 'goods', url: 3 },
  ])
  // The last text is valid JSON but no array, so the missing `filter` method throws and is caught
  // like a syntax error.
  for (const json of ['', null, undefined, '{', '{"imgUrl":"a.png"}']) expect(readBanners(json)).toEqual([])
})

it('the opening picture is shown once in 24 hours', () => {
  const clock = vi.spyOn(Date, 'now').mockReturnValue(1_000_000)
  expect(grantOpenScreen()).toBe(true)
  // Exactly 24 hours later is still too early; one millisecond more is enough. The refusal must
  // not store a new time, or the third call would be refused too.
  clock.mockReturnValue(1_000_000 + 86_400_000)
  expect(grantOpenScreen()).toBe(false)
  clock.mockReturnValue(1_000_000 + 86_400_001)
  expect(grantOpenScreen()).toBe(true)
})

/**
 * The label id 8 differs from the link value 7 used below, which shows where each kind of link
 * takes its id from.
 */
const info = { productId: 3, labelId: 8, labelName: '家居' }
const fromDecoration = (url_type: string, url: unknown, info?: object) => openPointsLink({ url_type, url, info })
const fromOpenScreen = (link_type: string, link_value: unknown, info?: object) =>
  diyNavToOfIntegral({ link_type, link_value, info })

it.each([
  [fromDecoration, 'goods', 5, { defaultProductId: 4 }, 'product/detail', { productId: 4, goodsId: 5 }],
  [fromDecoration, 'keyword', '大 米', undefined, 'search/search', { keyword: '大 米' }],
  [fromDecoration, 'category', 7, info, 'search/good_list', { labelId: 7, type: '家居' }],
  [fromOpenScreen, 'goods', 5, info, 'product/detail', { productId: 3 }],
  [
    fromOpenScreen,
    'keyword',
    '大 米',
    undefined,
    'search/search',
    { keyword: '%E5%A4%A7%20%E7%B1%B3', source: 'search' },
  ],
  [fromOpenScreen, 'category', 7, info, 'search/good_list', { labelId: 8, type: '家居' }],
])('%o: a link of type "%s" with the value "%s" opens its page', (tap, type, value, info, page, query) => {
  const open = vi.spyOn(router, 'navigate').mockReturnValue(null)
  tap(type, value, info)
  // No rule exists for this type, so the list of calls must still hold just the first link.
  tap('topic', 1)
  expect(open.mock.calls).toEqual([[{ path: `/standard/point/${page}`, query }]])
})
