/*
 * Checks the coupon helpers with tables of small inputs. The rows mix numbers, numeric strings,
 * empty strings and null, because the helpers convert with `Number` before they compare.
 */
import { expect, it } from 'vitest'
import type { MemberCoupon, ShopCoupon } from '@/api/promotion/front/coupon'
import { couponButton, couponGoodsQuery, isUndrawn, tenthsToPay } from './coupons'

it.each<[string, Partial<MemberCoupon>, object]>([
  ['a platform coupon for all goods', { storeId: 0, useType: 1, goodsIds: '1,2', cateIds: '3' }, {}],
  ['a shop coupon', { storeId: 102, useType: 1 }, { storeId: 102 }],
  ['a coupon for some goods', { storeId: 102, useType: 2, goodsIds: '1,2' }, { storeId: 102, goodsIds: '1,2' }],
  ['a coupon for some categories', { useType: 3, goodsIds: '1', cateIds: '3,4' }, { categoryId: '3,4' }],
  ['a coupon for some goods, without their ids', { useType: 2, goodsIds: '' }, {}],
])('the goods list of %s has the right filters', (_, coupon, expected) => {
  // `source` and `pageFromCoupon` belong to every query, so the rows list only the filters.
  expect(couponGoodsQuery(coupon as MemberCoupon)).toEqual({ source: 'coupon', pageFromCoupon: true, ...expected })
})

// The first row shows the precedence: `isReceive` 3 wins although `useState` 1 alone would give
// "去使用".
it.each([
  [3, 1, '已抢光', undefined],
  [2, 1, '去使用', 'use'],
  [1, 2, '已使用', undefined],
  [2, '3', '已过期', undefined],
  [1, '', '立即领取', 'take'],
  [2, null, '立即领取', 'take'],
])('a coupon with isReceive %j and useState %j has the button text "%s"', (isReceive, useState, text, act) => {
  // Rows without an action expect a button without `act`.
  expect(couponButton({ isReceive, useState })).toEqual({ text, ...(act && { act }) })
})

it.each([
  ['a random coupon that was not taken yet shows its highest possible amount', { publishValue: 1, useState: '' }, true],
  ['a random coupon that the member has taken shows its own amount', { publishValue: 4, useState: 1 }, false],
  [
    'a random coupon that was taken, but has no amount, shows its highest possible amount',
    { publishValue: '0.00', useState: 1 },
    true,
  ],
  ['any other coupon shows its own amount', { couponType: 1, publishValue: 4 }, false],
])('%s', (_, coupon, expected) => {
  // The row is spread last, so its `couponType` 1 replaces the default 3. '0.00' is a truthy
  // string, but counts as no amount because `Number` makes it 0.
  expect(isUndrawn({ couponType: 3, randomMax: 8, ...coupon } as ShopCoupon)).toBe(expected)
})

// Only values above 10 are divided: '85' becomes 8.5, while '8.5' comes back unchanged, still a
// string.
it('a discount is shown in 折, whether the backend sends 折 or percent', () =>
  expect([9, '8.5', 90, '85'].map(tenthsToPay)).toEqual([9, '8.5', 9, 8.5]))
