import { expect, it } from 'vitest'
import type { MemberCoupon } from '@/api/promotion/front/coupon'
import { couponGoodsQuery } from './coupons'

it.each<[string, Partial<MemberCoupon>, object]>([
  ['a platform coupon for everything', { storeId: 0, useType: 1, goodsIds: '1,2', cateIds: '3' }, {}],
  ['a shop coupon', { storeId: 102, useType: 1 }, { storeId: 102 }],
  ['given goods', { storeId: 102, useType: 2, goodsIds: '1,2' }, { storeId: 102, goodsIds: '1,2' }],
  ['given categories', { useType: 3, goodsIds: '1', cateIds: '3,4' }, { categoryId: '3,4' }],
  ['given goods without ids', { useType: 2, goodsIds: '' }, {}],
])('opens the goods of %s', (_, coupon, expected) => {
  expect(couponGoodsQuery(coupon as MemberCoupon)).toEqual({ source: 'coupon', pageFromCoupon: true, ...expected })
})
