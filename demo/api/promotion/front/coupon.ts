import type * as calls from '@/api/promotion/front/coupon'
import { bestCoupon, couponRow, memberCouponRow, takeCoupon } from '../../../areas/coupon/coupons'
import { productOf } from '../../../areas/goods/find'
import { priceNow } from '../../../areas/goods/goods'
import { paged, refuse, sameId, say, whole, type Answers, type Call } from '../../../core'

const HOME_POPUP = 10

/** Coupons that lists show; those of shop visits come with the visit. */
const offered = ({ world, guest }: Call) =>
  world.coupons.filter((coupon) => !coupon.isVisit).map((coupon) => couponRow(world, coupon, guest()))

/** Welcome coupons that the member has not taken; the first is for new members. */
const welcome = (call: Call) =>
  offered(call)
    .slice(0, 2)
    .map((row, at) => ({ ...row, publishCrowd: at + 1 }))
    .filter((row) => row.isReceive === 1)

export default {
  'GET v3/promotion/front/coupon/storeCouponList': (call) => {
    const own = offered(call).filter((row) => sameId(row.storeId, call.data.storeId))
    return paged(call, own)
  },
  'GET v3/promotion/front/coupon/couponCenter': (call) => ({
    couponList: whole(call, Number(call.data.publishType) === HOME_POPUP ? welcome(call) : offered(call)),
  }),
  'GET v3/promotion/front/coupon/oneTouchReceiveCoupon': (call) => {
    const own = call.member()
    const rows = welcome(call)
    if (!rows.length) refuse(255, '您已经领过了')
    for (const row of rows)
      takeCoupon(
        call.world,
        call.world.coupons.find((one) => one.couponId === row.couponId)!,
        own,
      )
  },
  'GET v3/promotion/front/coupon/receiveCoupon': ({ world, data, member }) => {
    const own = member()
    const coupon = world.coupons.find((one) => sameId(one.couponId, data.couponId)) ?? refuse(255, '墟券不存在')
    const taken = takeCoupon(world, coupon, own)
    if (typeof taken === 'string') refuse(255, taken)
    return say('领取成功!', { ...couponRow(world, coupon, own), publishValue: taken.value })
  },
  'GET v3/promotion/front/coupon/list': (call) => {
    const { memberId } = call.member()
    const own = call.world.memberCoupons
      .filter((one) => one.memberId === memberId)
      .map((one) => memberCouponRow(call.world, one))
    return paged(
      call,
      own.filter((row) => sameId(row.useState, call.data.useState)),
    )
  },
  'GET v3/promotion/front/coupon/queryBestCoupon': ({ world, data }) => {
    const { goods, product } = productOf(world, data.productId) ?? refuse(255, '商品不存在')
    return { finalPrice: bestCoupon(world, goods, Number(data.productPrice) || priceNow(world, product)) }
  },
} satisfies Answers<typeof calls>
