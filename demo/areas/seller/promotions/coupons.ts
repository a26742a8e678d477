/*
 * Converts a shop's coupons into the rows that its pages show, and a submitted form into a coupon.
 * The state is not stored but follows from the clock, the claims and the invalid flag at each
 * call. `readCoupon` reads the form as a whole and leaves the benefit to `readBenefit` and the
 * times to `readPeriods`. The first value that fails a check ends the reading with a refusal, so
 * no partly read coupon is returned.
 */
import type { CouponInfo } from '@/api/promotion/seller/coupon'
import { DAY, ids, refuse, sameId, timeText, type Call, type Fields } from '../../../core'
import type { World } from '../../../world'
import type { Coupon } from '../../coupon/records'
import { shopRows } from '../../shop/own'
import { amountOf, must, wholeOf } from './plans'

/**
 * Indexed by state minus 1. States 1 and 2 share a text, as they differ only in whether the coupon
 * can be edited.
 */
const STATES = ['未开始', '未开始', '进行中', '已失效', '已结束']
const MAX = 100_000_000

/** Returns a coupon's state. 2: it has not started, but members hold it already, so it cannot be edited. */
export function stateOf({ isInvalid, effectiveStart, effectiveEnd, claimPeriod, receivedNum }: Coupon) {
  // The order matters: an invalid coupon stays 4 even after its end, and one that is over is 5
  // whatever its start. Times are compared as text.
  if (isInvalid) return 4
  if (effectiveEnd <= timeText()) return 5
  // With a claim period, the coupon counts as running once it can be claimed, even if it cannot be
  // used yet.
  if ((claimPeriod?.[0] ?? effectiveStart) <= timeText()) return 3
  return receivedNum ? 2 : 1
}

export const ownCoupons = (call: Call) =>
  shopRows(call, call.world.coupons).filter(({ isDeleted, isVisit }) => !isDeleted && !isVisit)

/**
 * A threshold of 100 and a reduction of 20 give '满100元减20元'. A threshold of 0 reads '无门槛'.
 */
export function contentOf({ couponType, limitQuota, publishValue, randomMax }: Coupon) {
  const benefit = { 1: `减${publishValue}元`, 2: `打${publishValue}折`, 3: `随机减${publishValue}~${randomMax}元` }
  return (limitQuota ? `满${limitQuota}元` : '无门槛') + benefit[couponType]
}

/**
 * A percentage is stored in tenths and shown to the form in hundredths, so 8.5 becomes 85;
 * rounding removes floating-point remainders. A random coupon without a total shows the most it
 * can cost: a maximum of 5 and 100 pieces give 500.
 */
export function couponInfo(world: World, coupon: Coupon): CouponInfo {
  const { couponId, couponName, couponType, limitQuota, publishNum, limitReceive, receivedNum, cycle } = coupon
  const { effectiveStart, effectiveEnd, publishValue, randomMax } = coupon
  // The effective times stand in for a missing claim period. A coupon with `isGiven` shows neither
  // of these two.
  const [publishStartTime, publishEndTime] = coupon.claimPeriod ?? [effectiveStart, effectiveEnd]
  return {
    ...{ couponId, couponName, couponType, limitQuota, publishNum, limitReceive, receivedNum },
    ...(couponType === 1 && { publishValue }),
    ...(couponType === 2 && {
      publishValue: Math.round(publishValue * 10),
      discountLimitAmount: coupon.discountLimitAmount,
    }),
    ...(couponType === 3 && {
      randomMin: publishValue,
      randomMax,
      publishAmount: coupon.publishAmount ?? randomMax * publishNum,
    }),
    ...(coupon.isGiven ? { publishType: 3 } : { publishType: 1, publishStartTime, publishEndTime }),
    ...(cycle ? { effectiveTimeType: 2, cycle } : { effectiveTimeType: 1, effectiveStart, effectiveEnd }),
    useType: Math.min(coupon.useType, 2),
    couponContent: contentOf(coupon),
    state: stateOf(coupon),
    stateValue: STATES[stateOf(coupon) - 1],
    usedNum: world.memberCoupons.filter((one) => one.couponId === couponId && one.useState === 2).length,
    remainNum: publishNum - receivedNum,
  }
}

function readBenefit(data: Fields, limitQuota: number) {
  const couponType = Number(data.couponType)
  // Spread first in each result, so that the fields of the other types are reset and not just
  // absent.
  const none = { randomMax: 0, discountLimitAmount: undefined, publishAmount: undefined }
  if (couponType === 2) {
    // `wholeOf` already refuses values below 1, which leaves 1 to 99.
    must(wholeOf(data.publishValue, 1, '折扣') < 100, '折扣须在1～99之间')
    const discountLimitAmount =
      Number(data.discountLimitAmount || 0) === 0 ? undefined : amountOf(data.discountLimitAmount, '最多优惠')
    // The reverse of `couponInfo`: 85 from the form is stored as 8.5.
    return { ...none, couponType: 2 as const, publishValue: data.publishValue / 10, discountLimitAmount }
  }
  // For a random coupon the maximum is compared with the threshold, so no draw can exceed the
  // order's minimum. A threshold of 0 sets no limit.
  const most = couponType === 3 ? amountOf(data.randomMax, '最大值') : amountOf(data.publishValue, '减免金额')
  must(!limitQuota || most <= limitQuota, '优惠金额不能大于使用门槛')
  if (couponType !== 3) return { ...none, couponType: 1 as const, publishValue: most }
  const least = amountOf(data.randomMin, '最小值')
  const publishAmount = amountOf(data.publishAmount, '优惠总金额')
  must(least <= most, '最小值不能大于最大值')
  // The total must pay for at least one draw of the maximum.
  must(publishAmount >= most, '优惠总金额不能小于最大值')
  return { ...none, couponType: 3 as const, publishValue: least, randomMax: most, publishAmount }
}

function readPeriods(data: Fields) {
  const isGiven = data.publishType === '3'
  const claimPeriod: Coupon['claimPeriod'] = isGiven ? undefined : [data.publishStartTime, data.publishEndTime]
  must(!claimPeriod || claimPeriod[0] < claimPeriod[1], '请选择活动时间')
  if (data.useTimeType === '2') {
    const cycle = wholeOf(data.cycle, 1, '灵活使用时间')
    must(cycle <= 3650, '灵活使用时间最多3650天')
    // Without a claim period, a window of 365 days from now takes its place.
    const [effectiveStart, last] = claimPeriod ?? [timeText(), timeText(Date.now() + 365 * DAY)]
    // Whoever claims at the last moment still gets all days: a claim period until 10 March with a
    // cycle of 7 days ends on 17 March.
    return { isGiven, claimPeriod, cycle, effectiveStart, effectiveEnd: timeText(Date.parse(last) + cycle * DAY) }
  }
  const { effectiveStart, effectiveEnd } = data
  must(effectiveStart < effectiveEnd, '请选择固定使用时间')
  // Otherwise a coupon could be claimed after it had ended.
  must(!claimPeriod || claimPeriod[1] <= effectiveEnd, '使用结束时间不能早于活动结束时间')
  return { isGiven, claimPeriod, cycle: undefined, effectiveStart, effectiveEnd }
}

/**
 * Claims start at 0, so the result suits only a coupon that nobody holds yet.
 */
export function readCoupon(call: Call, couponId: number): Coupon {
  const { data, world } = call
  must(data.couponName?.trim(), '请输入墟券名称')
  const publishNum = wholeOf(data.publishNum, 1, '发放总量')
  must(publishNum <= MAX, `发放总量最多${MAX}张`)
  // Empty and 0 both mean no threshold. They must bypass `amountOf`, which refuses 0.
  const limitQuota = Number(data.limitQuota || 0) === 0 ? 0 : amountOf(data.limitQuota, '使用门槛')
  const own = shopRows(call, world.goods)
  // Ids are looked up among the shop's own goods, so those of another shop are refused.
  const goodsIds = ids(data.goodsIds).map(
    (id) => own.find(({ goodsId }) => sameId(goodsId, id))?.goodsId ?? refuse(255, '商品不存在'),
  )
  must(data.useType !== '2' || goodsIds.length, '请选择指定商品')
  return {
    couponId,
    storeId: call.seller().storeId,
    couponName: data.couponName,
    ...readBenefit(data, limitQuota),
    ...readPeriods(data),
    limitQuota,
    publishNum,
    receivedNum: 0,
    limitReceive: wholeOf(data.limitReceive || 0, 0, '每人限领次数'),
    useType: data.useType === '2' ? 2 : 1,
    goodsIds,
    cateIds: [],
    description: '每笔订单限用一张，不与其他网店券同时使用。',
  }
}
