/*
 * Lets a seller choose coupons as prizes for an ad and look at the goods they cover. Both calls
 * are tied to the seller's own shop.
 */
import type * as calls from '@/api/promotion/seller/adCoupon'
import { canBePrize } from '../../../areas/ads/audit'
import { couponOf } from '../../../areas/ads/lottery'
import { couponGoods, prizeRow } from '../../../areas/ads/views'
import { paged, refuse, whole, type Answers } from '../../../core'

export default {
  'GET v3/promotion/seller/mobile/coupon/listAdCoupon': (call) => {
    const { world, data } = call
    const { storeId } = call.seller()
    // Without an end time or a name, empty strings are passed on. Every name includes the empty
    // string, so the name then filters nothing.
    const found = world.coupons.filter(
      (one) => canBePrize(one, storeId, data.adEndTime ?? '') && one.couponName.includes(data.couponName ?? ''),
    )
    return paged(
      call,
      found.map((coupon) => prizeRow(world, coupon)),
    )
  },
  'GET v3/promotion/seller/mobile/coupon/goodsList': (call) => {
    const coupon = couponOf(call.world, call.data.couponId)
    // An unknown coupon has no storeId to match, so it is refused just like another shop's coupon.
    if (coupon?.storeId !== call.seller().storeId) return refuse(255, '墟券不存在')
    return {
      list: whole(
        call,
        couponGoods(call.world, coupon).map(({ goodsId, goodsName }) => ({ goodsId, goodsName })),
      ),
    }
  },
} satisfies Answers<typeof calls>
