/*
 * Checks what a goods card derives from its record, then the ways to add a piece to the cart: as a
 * guest, signed in, and inside the host app. `fetch` is replaced before each test: cart requests
 * are recorded in `sent` and get the reply in `answer`, while others get an empty object. Tests
 * set the login, the host app and the topic chain through storage, which is therefore cleared each
 * time.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { GoodsInfo } from '@/api/goods/front/goods'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { question, shownToast } from '@/platform/ui'
import { addToCart, cartLine, detailQuery, openGoods, priceOf, salesOf } from './goodsCard'

const goods = (more: Partial<GoodsInfo> = {}): GoodsInfo => ({
  goodsId: 7,
  goodsName: '脐橙',
  defaultProductId: 70,
  storeId: 3,
  ...more,
})
const sent = vi.fn()
let answer: { state: number; msg?: string } | 'none'

beforeEach(() => {
  storage.clear()
  // The guest test expects this path and keyword in `fromurl`.
  router.relaunch('/pages/search/search?keyword=茶')
  sent.mockReset()
  answer = { state: 200, msg: '加入成功' }
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    if (!url.includes('cart/add')) return new Response('{}')
    sent(Object.fromEntries(new URLSearchParams(String(init.body))))
    // The request is recorded before this error, as if the server had received it and only the
    // response was lost.
    if (answer === 'none') throw new TypeError('no network')
    return new Response(JSON.stringify(answer))
  })
})

// A price of 0 is shown, while a negative one gives way to the next field. Texts are returned
// unconverted.
test.each([
  [{ goodsPrice: 0, productPrice: 5 }, 0],
  [{ goodsPrice: -1, productPrice: '12.5', marketPrice: 20 }, '12.5'],
  [{ goodsPrice: null, productPrice: -1, marketPrice: 20 }, 20],
  [{}, undefined],
])('the price of %j is %s', (prices, shown) => expect(priceOf(goods(prices))).toBe(shown))

test.each([
  [{ actualSales: 0, saleNum: 9 }, 0],
  [{ actualSales: -1, saleNum: 9 }, 9],
  [{ saleNum: '8' }, '8'],
])('the number sold of %j is %s', (sales, shown) => expect(salesOf(goods(sales))).toBe(shown))

const plain = { productId: 70, unionStoreId: '' }
// Each case gives the record, the card's place, the query of the goods page and the cart line.
// With topic 11 stored, the query gets 16 only if `parentJinGang` is set, but the cart gets 16 in
// both cases.
test.each([
  ['a normal card', goods(), {}, { ...plain, goodsId: 7 }, { ...plain, number: 1 }],
  [
    'recommended goods of a union shop (对口帮扶馆)',
    goods({ productId: 71, unionStoreId: 5, recommendType: 2 }),
    {},
    { productId: 71, goodsId: 7, unionStoreId: 5, recommendType: 2 },
    { productId: 71, unionStoreId: 5, number: 1, recommendType: 2 },
  ],
  [
    'a card on the order page of a restaurant table',
    goods({ recommendType: 0 }),
    { qrCodeId: '7' },
    { ...plain, goodsId: 7, qrCodeId: '7', storeId: 3 },
    { ...plain, number: 1, cartType: 3, storeId: 3 },
  ],
  [
    'a topic page',
    goods(),
    { isJinGang: 1, decoId: 16 },
    { ...plain, goodsId: 7, isJinGang: 1, zhuangTiIds: '11', navigationId: 4 },
    { ...plain, number: 1, decoId: 16, navigationId: 4 },
  ],
  [
    'a topic page opened from another topic page',
    goods(),
    { isJinGang: 1, parentJinGang: 1, decoId: 16 },
    { ...plain, goodsId: 7, isJinGang: 1, zhuangTiIds: '11,16', navigationId: 4 },
    { ...plain, number: 1, decoId: 16, navigationId: 4 },
  ],
])('%s: the goods page and the cart get the right parameters', (_, record, place, query, line) => {
  storage.set('saveJinGang', { zhuangTiIds: [11], navigationId: 4 })
  expect(detailQuery(record, place)).toEqual(query)
  expect(cartLine(record, place)).toEqual(line)
})

test('after four topic pages, the cart gets the fourth topic and not the current one', () => {
  storage.set('saveJinGang', { zhuangTiIds: [11, 12, 13, 14], navigationId: 4 })
  expect(cartLine(goods(), { isJinGang: 1, decoId: 16 })).toMatchObject({ decoId: 14 })
})

// After a lost response, the piece may be in the cart already. A second request could add another,
// so there must be exactly one, and the outcome counts as added.
test.each([
  ['accepted', { state: 200 }, true],
  ['refused', { state: 267, msg: '库存不足' }, false],
  ['unknown after a lost response', 'none' as const, true],
])('adds goods with one request and returns the outcome: %s', async (_, reply, added) => {
  storage.set('USER_ACCESS_TOKEN', 't')
  answer = reply
  expect(await addToCart(goods(), {})).toBe(added)
  if (reply === 'none') expect(shownToast.value?.text).toMatch('可能已加入购物车')
  expect(sent).toHaveBeenCalledExactlyOnceWith({ productId: '70', unionStoreId: '', number: '1' })
})

test.each([
  [true, '/user_middle/public/loginMobile', { url: '/pages/search/search', query: { keyword: '茶' }, side: 'member' }],
  [false, '/pages/search/search', undefined],
])('a guest who adds goods is asked to log in (confirmed: %s, next page: %s)', async (confirmed, path, fromurl) => {
  // Not awaited yet: the promise settles only after the question is answered in the next line.
  const adding = addToCart(goods(), {})
  question.value!.answer(confirmed)
  expect(await adding).toBe(false)
  expect([router.current.path, storage.get('fromurl')]).toEqual([path, fromurl])
  expect(sent).not.toHaveBeenCalled()
})

test('inside the host app, that app opens the goods and adds them to the cart', async () => {
  const host = { goGoodsDetail: vi.fn(), addCart: vi.fn() }
  vi.stubGlobal('vUdevEdizoz', host)
  storage.set('saveAppInfo', { fromQelApp: 1, mobileType: 2 })
  // With a login, the result `false` must come from the host app's branch and not from the one for
  // guests.
  storage.set('USER_ACCESS_TOKEN', 't')
  openGoods(goods(), {})
  expect(await addToCart(goods(), {})).toBe(false)
  expect(host.goGoodsDetail).toHaveBeenCalledWith(70)
  expect(host.addCart).toHaveBeenCalledWith(70)
  expect(router.current.path).toBe('/pages/search/search')
  expect(sent).not.toHaveBeenCalled()
})
