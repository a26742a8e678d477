/*
 * Serves the coupon pages: the coupons on offer, taking them, the member's own coupons and the
 * best price for a product. Lists of coupons on offer start from `isOffered` and build their rows
 * with `couponRow` for the current visitor, who may be a guest. Taking a coupon goes through
 * `takeCoupon` and needs a login. The member's own coupons come from `held`, which the `list` and
 * `appointCopon` calls share.
 */
import type * as calls from '@/api/promotion/front/coupon'
import {
  bestCoupon,
  categoriesOf,
  couponRow,
  isClaimable,
  isOffered,
  isRunning,
  memberCouponRow,
  takeCoupon,
} from '../../../areas/coupon/coupons'
import { productOf } from '../../../areas/goods/find'
import { priceNow } from '../../../areas/goods/goods'
import { paged, refuse, sameId, say, whole, type Answers, type Call } from '../../../core'

/**
 * The `publishType` with which `couponCenter` returns the welcome coupons in place of the other
 * lists.
 */
const HOME_POPUP = 10

/**
 * Uses `guest()` and not `member()`, so the coupons can be shown without a login.
 */
const offered = ({ world, guest }: Call) =>
  world.coupons.filter(isOffered).map((coupon) => couponRow(world, coupon, guest()))

/** Returns the welcome coupons that the member has not taken. The first one is for new members. */
const welcome = (call: Call) =>
  offered(call)
    .slice(0, 2)
    .map((row, at) => ({ ...row, publishCrowd: at + 1 }))
    .filter((row) => row.isReceive === 1)

/** Replaces "本店" (this shop) by the shop's name, for pages outside of the shop. */
const named = <Row extends { useTypeValue: string; storeName: string }>(row: Row) => ({
  ...row,
  useTypeValue: row.useTypeValue.replace('本店', row.storeName),
})

/** Returns the coupon centre (领券中心). `isSelected` shows only the platform's own coupons. */
function centre(call: Call) {
  const { world, data } = call
  // Works out the categories once for each coupon, as both the filter and the category list below
  // need them.
  const all = world.coupons.filter(isOffered).map((coupon) => ({ coupon, categories: categoriesOf(world, coupon) }))
  const rows = all
    .filter(({ coupon }) => data.isSelected !== 'true' || !coupon.storeId)
    .filter(({ categories }) => !data.categoryId || categories.some((id) => sameId(id, data.categoryId)))
    .map(({ coupon }) => named(couponRow(world, coupon, call.guest())))
  const { list, pagination } = paged(call, rows)
  // Uses all offered coupons and not the filtered rows, so choosing one category does not remove
  // the others from the list.
  const categoryList = world.categories.filter((one) =>
    all.some(({ categories }) => categories.includes(one.categoryId)),
  )
  return { couponList: list, pagination, categoryList }
}

/** Returns the member's coupons, newest first. */
function held({ world, member }: Call) {
  const { memberId } = member()
  // `filter` makes a new array, so `reverse` leaves the order in `world` as it is.
  return world.memberCoupons
    .filter((one) => one.memberId === memberId)
    .map((one) => named(memberCouponRow(world, one)))
    .reverse()
}

export default {
  'GET v3/promotion/front/coupon/storeCouponList': (call) => {
    const own = offered(call).filter((row) => sameId(row.storeId, call.data.storeId))
    return paged(call, own)
  },
  'GET v3/promotion/front/coupon/couponCenter': (call) => {
    if (Number(call.data.publishType) === HOME_POPUP) return { couponList: whole(call, welcome(call)) }
    // The 'pay' source gets every offered coupon without paging or filters; other sources get the
    // coupon centre.
    return call.data.source === 'pay' ? { couponList: whole(call, offered(call)) } : centre(call)
  },
  'GET /v3/promotion/front/coupon/appointCopon': (call) => {
    const { world, data } = call
    const couponMemberList = held(call).filter((row) => sameId(row.couponId, data.couponId))
    const coupon = world.coupons.find((one) => sameId(one.couponId, data.couponId) && !one.isVisit && isClaimable(one))
    // Returns an empty object if the coupon cannot be claimed, even if the member already holds
    // it.
    if (!coupon) return {}
    const row = couponRow(world, coupon, call.member())
    return { couponList: [{ ...row, isShow: row.receivedState === 2 ? 0 : 1 }], couponMemberList }
  },
  'GET v3/promotion/front/coupon/oneTouchReceiveCoupon': (call) => {
    const own = call.member()
    const rows = welcome(call)
    if (!rows.length) refuse(255, '您已经领过了')
    // `rows` is fixed before the loop, so taking the first coupon cannot change which others are
    // taken. Each row came from `world.coupons`, so the lookup by id finds its coupon.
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
    // Checks for the end first, so that an ended coupon gets its own message and not the one about
    // claiming.
    if (!isRunning(coupon)) refuse(255, '活动已结束')
    if (!isClaimable(coupon)) refuse(255, coupon.isGiven ? '该墟券由活动赠送，不能领取' : '不在领取时间内')
    const taken = takeCoupon(world, coupon, own)
    // `takeCoupon` returns a text when it refuses, and otherwise the taken coupon. Its `value`
    // replaces `publishValue` in the reply, so the member sees the value of the coupon just taken.
    if (typeof taken === 'string') refuse(255, taken)
    return say('领取成功!', { ...couponRow(world, coupon, own), publishValue: taken.value })
  },
  'GET v3/promotion/front/coupon/list': (call) => {
    const { useState, type } = call.data
    // Type '2' keeps only coupons with `isVisit`; for another type, `useState` alone decides.
    return paged(
      call,
      held(call).filter((row) => sameId(row.useState, useState) && (type !== '2' || row.isVisit)),
    )
  },
  'GET v3/promotion/front/coupon/queryBestCoupon': ({ world, data, guest }) => {
    const { goods, product } = productOf(world, data.productId) ?? refuse(255, '商品不存在')
    // An empty, zero or non-numeric `productPrice` falls back to the current price: '12.5' is used
    // as 12.5, but '' becomes 0 and gives way to `priceNow`.
    return { finalPrice: bestCoupon(world, goods, Number(data.productPrice) || priceNow(world, product), guest()) }
  },
} satisfies Answers<typeof calls>
