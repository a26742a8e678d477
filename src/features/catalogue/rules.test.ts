/*
 * Checks the search rules with tables of inputs and results: how a page's query becomes a goods
 * request, how typed prices are corrected, and when an estimate or banner is shown. The last two
 * tests cover the shared search words, namely their stored history and the refused marks.
 */
import { expect, test } from 'vitest'
import { hasRefusedMark, useWordHistory } from '@/utils/searchWords'
import { estimateOf, goodsRequest, handleSwiperData, readSearch, roundPrice, turnPrices } from './rules'

/**
 * Sort 0 and an empty attribute list count as not given, so the expected requests contain neither.
 */
const paging = { current: 1, pageSize: 10, sort: 0, attributes: [] }

test.each([
  ['no query', {}, {}, { searchType: 1 }],
  ['a keyword encoded twice', { keyword: '%25E8%258C%25B6' }, {}, { searchType: 1, keyword: '茶' }],
  ['an unencoded keyword that contains "%"', { keyword: '100%棉' }, {}, { searchType: 1, keyword: '100%棉' }],
  ['a region', { decoId: '5', indexMark: 'a', storeIds: '' }, {}, { searchType: 2, decoId: '5', indexMark: 'a' }],
  ['the text "undefined" as values', { decoId: 'undefined', areaCode: 'undefined' }, {}, { searchType: 1 }],
  [
    'its own search type',
    { decoId: '5', searchType: '1', storeTownCode: 'CN1' },
    {},
    { searchType: '1', decoId: '5', storeTownCode: 'CN1' },
  ],
  [
    'a brand, then sorted and filtered',
    { brandId: '9' },
    { sort: 3, attributes: [4, 6] },
    { searchType: 1, brandIds: '9', sort: 3, attributeInfo: '4,6' },
  ],
])('the goods request of a page opened with %s', (_, query, more, expected) => {
  // The query is passed twice, because values such as `searchType`, `areaCode` and the shop's
  // place codes are taken from it directly and not from `readSearch`.
  const request = goodsRequest(readSearch(query), query, { ...paging, ...more })
  expect(request).toEqual({ current: 1, pageSize: 10, ...expected })
})

// The pair 9 and 10 must stay, which holds only if prices are compared as numbers: as texts, "9"
// is greater than "10".
test.each([
  [
    { lowPrice: '50', highPrice: '20' },
    { lowPrice: '20', highPrice: '50' },
  ],
  [
    { lowPrice: '9', highPrice: '10' },
    { lowPrice: '9', highPrice: '10' },
  ],
  [
    { lowPrice: '50', highPrice: '' },
    { lowPrice: '50', highPrice: '' },
  ],
])('the typed price range %o becomes %o', (typed, sent) => {
  // `turnPrices` returns nothing and changes the object it is given.
  turnPrices(typed)
  expect(typed).toEqual(sent)
})

// 1.005 is the delicate case: 1.005 * 100 gives slightly less than 100.5 and would round to 1.00.
// Read as `1.005e2` it is exactly 100.5, which rounds to 101 and gives 1.01.
test.each([
  ['12.346', '12.35'],
  ['1.005', '1.01'],
  ['12.3', '12.3'],
  ['12.', '12'],
  ['', ''],
])('the typed price "%s" becomes "%s"', (typed, kept) => expect(roundPrice(typed)).toBe(kept))

// A final price of 0 is a real estimate, but null is not, although `Number(null)` is 0 as well.
test.each([
  [10, { finalPrice: 10 }, undefined],
  [10, { finalPrice: 0 }, '0.00'],
  ['10.00', { finalPrice: '9.5' }, '9.50'],
  [10, { finalPrice: null }, undefined],
  [10, {}, undefined],
  [10, null, undefined],
])('goods priced %s with the coupon %o show the estimate %s', (goodsPrice, goodsCouponVO, shown) =>
  expect(estimateOf({ goodsPrice, goodsCouponVO })).toBe(shown),
)

// A banner without a picture is dropped, and broken JSON gives an empty list instead of an error.
test.each([
  ['', []],
  ['/a.jpg', [{ imgUrl: '/a.jpg' }]],
  ['[{"imgUrl":"/a.jpg","link_type":"rank"},{"link_type":"rank"}]', [{ imgUrl: '/a.jpg', link_type: 'rank' }]],
  ['[{"imgUrl"', []],
])('the banner text "%s" contains the banners %j', (text, banners) => expect(handleSwiperData(text)).toEqual(banners))

test('the search history keeps the last fifteen words, newest first', () => {
  const { words, record } = useWordHistory('tried')
  for (const word of ['a', 'b', 'a']) record(word)
  // Recording "a" again moves it to the front instead of adding a second entry.
  expect(words.value).toEqual(['a', 'b'])
  for (let at = 0; at < 15; at++) record(`${at}`)
  // The fifteen numbers push out "a" and "b". A new call with the same key must find the words, so
  // they outlive the first instance.
  expect(useWordHistory('tried').words.value).toEqual(Array.from({ length: 15 }, (_, at) => `${14 - at}`))
})

test('punctuation marks and symbols are refused in a search word', () => {
  expect(['红 茶', '5斤装', 'Tea'].filter(hasRefusedMark)).toEqual([])
  const marks = [...'!"#$%&\'()*+,-./:;<=>?@[\\]^_`{|}~·—‘“”…、。《》【】！（），：；？\uFFE5']
  expect(marks).toHaveLength(52)
  // Each mark is tested behind an accepted character, so one mark is enough to refuse a word.
  expect(marks.filter((mark) => !hasRefusedMark(`茶${mark}`))).toEqual([])
})
