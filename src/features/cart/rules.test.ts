/*
 * Checks the cart rules and the order check's fields and messages as plain functions, without Vue
 * or a backend. The cart tests share one fixture, so none may change it in place.
 */
import { expect, test } from 'vitest'
import type { CartLine, CartRecord } from '@/api/business/front/cart'
import {
  countOf,
  emptyCart,
  isBigPrice,
  linesOf,
  plainPromotion,
  promotionPieces,
  shortPrice,
  takeOver,
  withChoices,
  withoutLines,
} from './rules'
import { apartText, GIFT_BASKET, NORMAL, settleFields, TABLE, tableFields } from './settle'

const line = (cartId: number, more: Partial<CartLine> = {}): CartLine => ({
  cartId,
  goodsId: 1,
  productId: cartId,
  goodsName: '',
  productPrice: '0.10',
  buyNum: 3,
  isChecked: 1,
  productState: 1,
  ...more,
})
const shop = (storeId: number, ...groups: CartLine[][]) => ({
  storeId,
  storeName: '',
  checkedAll: 1,
  promotionCartGroupList: groups.map((cartList) => ({ cartList })),
})
const cart: CartRecord = {
  ...emptyCart,
  storeCartGroupList: [shop(7, [line(1)], [line(2)]), shop(8, [line(3, { isChecked: 0 })]), shop(9, [line(4)])],
}

// Zero and unreadable input both fall back to 1, because `parseInt` then gives 0 or NaN.
test.each([
  ['2.5', 2],
  ['-3', 3],
  ['0', 1],
  [12, 12],
  ['', 1],
])('the typed quantity "%s" becomes %i', (typed, count) => {
  expect(countOf(typed)).toBe(count)
})

// 99999.99 has five digits before the point, and only more than five count as long.
test.each([
  [99999.99, false, '9999...'],
  ['100000', true, '1000...'],
  [1234567.8, true, '1234...'],
])('the price %s counts as long: %s; its short form is "%s"', (price, big, short) => {
  expect([isBigPrice(price), shortPrice(price)]).toEqual([big, short])
})

test('a promotion text highlights parts in angle brackets and numbers like "x2"', () => {
  // Splitting on a capturing group puts the matches at odd positions, which the filter below
  // picks.
  const text = '满<100>元减<10>元，赠品x2'
  expect(promotionPieces(text).filter((_, at) => at % 2)).toEqual(['100', '10', 'x2'])
  expect(plainPromotion(text)).toBe('满100元减10元，赠品x2')
})

test('unticking a line unticks its shop and lowers the total; other shops are not drawn again', () => {
  const { storeCartGroupList: shops, totalAmount, totalCheck } = withChoices(cart, { ticks: new Map([['1', 0]]) })
  expect([shops[0].checkedAll, totalAmount, totalCheck]).toEqual([false, '0.60', 2])
  expect(shops[2]).toBe(cart.storeCartGroupList[2])
})

test('removing lines also removes groups and shops that become empty', () => {
  const { storeCartGroupList: shops } = withoutLines(cart, ['1', '3'])
  expect(shops.map(({ storeId, promotionCartGroupList }) => [storeId, promotionCartGroupList.length])).toEqual([
    [7, 1],
    [9, 1],
  ])
})

test('a new response replaces only the lines that have changed', () => {
  // `takeOver` writes into its second argument, and a clone shares no objects with `cart`, so
  // identical lines in the result prove reuse.
  const answer: CartRecord = structuredClone(cart)
  linesOf(answer)[0].buyNum = 4
  const next = takeOver(cart, answer)
  expect(next).toEqual(answer)
  expect(linesOf(next).map((one, at) => one === linesOf(cart)[at])).toEqual([false, true, true, true])
})

// Shop 8 is left out because its only line is unticked.
test('the order check names the shops of the selected lines, or the restaurant table', () => {
  expect(settleFields(cart, NORMAL)).toMatchObject({
    isCart: true,
    giftBuy: 0,
    storeInfoList: [{ storeId: 7 }, { storeId: 9 }],
  })
  expect(settleFields(cart, GIFT_BASKET)).toMatchObject({ isCart: false, giftBuy: 1 })
  expect(tableFields(TABLE, '5')).toEqual({ isCart: false, giftBuy: 0, foodBuy: 1, qrCodeId: 5 })
})

// The text adds 网店 after the last name itself, so it appears even without a list of shops.
test.each([
  [{ state: 8, unMergeStoreList: ['甲', '乙'] }, false, '甲网店、乙网店，不支持合并支付，请您分开支付！'],
  [{ state: 8 }, false, '网店，不支持合并支付，请您分开支付！'],
  [{ state: 9, unMergeGoodsList: ['茶', '米'] }, false, 'Tollerin网店商品：茶、米，不支持合并支付，请您分开支付！'],
  [{ state: 10 }, true, '建行优惠活动商品不能与普通商品一起下单，请您分开下单！'],
  [{ state: 10 }, false, ''],
  [{ state: 3 }, true, ''],
])('the refusal %j (in the bank app: %s) shows the message "%s"', (refusal, inBank, text) => {
  expect(apartText({ stateValue: '', productList: [], ...refusal }, inBank)).toBe(text)
})
