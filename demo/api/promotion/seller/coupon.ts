/*
 * Lets a seller list, create, change, end and delete coupons. Every lookup starts from ownCoupons,
 * and inState guards the changes by the coupon's present state. Input for both adding and updating
 * goes through readCoupon, so the two follow the same rules. Lists are built by named and then
 * narrowed by each call.
 */
import type * as calls from '@/api/promotion/seller/coupon'
import { covers } from '../../../areas/coupon/coupons'
import { couponInfo, ownCoupons, readCoupon, stateOf } from '../../../areas/seller/promotions/coupons'
import { goodsRow } from '../../../areas/seller/promotions/goods'
import { must } from '../../../areas/seller/promotions/plans'
import { paged, refuse, sameId, say, type Answers, type Call } from '../../../core'

/** States of coupons, by the value of the state filter. */
const FILTERED: Record<string, number[]> = { 1: [1, 2], 2: [3], 3: [4], 4: [5] }

const one = (call: Call) =>
  ownCoupons(call).find(({ couponId }) => sameId(couponId, call.data.couponId)) ?? refuse(255, '墟券不存在')

/**
 * Returns the stored coupon, so callers change it in place. The action is the verb that completes
 * the refusal message.
 */
const inState = (call: Call, states: number[], action: string) =>
  states.includes(stateOf(one(call))) ? one(call) : refuse(255, `当前状态的墟券不能${action}`)

/**
 * The filter makes a new array, so reversing it puts the last added coupons first without
 * disturbing the stored order.
 */
const named = (call: Call) =>
  ownCoupons(call)
    .filter(({ couponName }) => couponName.includes(call.data.couponName ?? ''))
    .reverse()
    .map((coupon) => couponInfo(call.world, coupon))

export default {
  'GET v3/promotion/seller/mobile/coupon/list': (call) => {
    const { state, couponType } = call.data
    // A state filter can stand for several states: 1 lets through both 1 and 2. A filter value
    // missing from FILTERED gives an empty list.
    const found = named(call).filter(
      (row) =>
        (!state || FILTERED[state]?.includes(Number(row.state))) && (!couponType || sameId(row.couponType, couponType)),
    )
    return paged(call, found)
  },
  'GET v3/promotion/seller/mobile/coupon/sendList': (call) =>
    paged(
      call,
      named(call).filter(({ publishType, state }) => publishType === 3 && Number(state) <= 3),
    ),
  'GET v3/promotion/seller/coupon/detail': (call) => couponInfo(call.world, one(call)),
  'GET v3/promotion/seller/mobile/coupon/detail': (call) => couponInfo(call.world, one(call)),
  'GET v3/promotion/seller/coupon/goodsList': (call) => {
    const coupon = one(call)
    // With useType 3 the goods are found by the rule in covers. Otherwise they are the ones listed
    // on the coupon by id.
    const found = call.world.goods.filter((goods) =>
      coupon.useType === 3 ? covers(coupon, goods) : coupon.goodsIds.includes(goods.goodsId),
    )
    return paged(call, found.map(goodsRow))
  },
  'POST v3/promotion/seller/mobile/coupon/add': (call) =>
    void call.world.coupons.push(readCoupon(call, call.world.newId())),
  'POST v3/promotion/seller/mobile/coupon/update': (call) => {
    const former = inState(call, [1], '编辑')
    // The former id is kept, so this replaces the coupon's content and does not make a second one.
    const coupon = readCoupon(call, former.couponId)
    // Compared before the copy below overwrites the former number.
    must(coupon.publishNum >= former.publishNum, '墟券总量只能增加不能减少')
    Object.assign(former, coupon)
  },
  'POST v3/promotion/seller/mobile/coupon/del': (call) => {
    // The coupon stays in world.coupons and is only marked. One in state 3 is refused here.
    Object.assign(inState(call, [1, 2, 4, 5], '删除'), { isInvalid: true, isDeleted: true })
    return say('删除成功')
  },
  'POST v3/promotion/seller/mobile/coupon/invalid': (call) => {
    inState(call, [3], '失效').isInvalid = true
    return say('墟券已失效')
  },
} satisfies Answers<typeof calls>
