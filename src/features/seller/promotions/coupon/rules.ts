/*
 * Converts a seller's coupon between the stored record, the edit form and the request body, and
 * words its terms for display. Typed amounts and counts are strings in the form, with '' for
 * nothing entered, while the choices are numbers. `publishValue` carries either an amount or a
 * discount, so reading and writing both branch on the coupon type.
 */
import type { ActivityGoods } from '@/api/promotion/seller/activity'
import { sellerCouponGoodsList, type CouponBody, type CouponInfo } from '@/api/promotion/seller/coupon'
import type { Option, Tone } from '@/components/controls/types'
import type { Clean } from '@/components/forms/cleaning'
import { firstMessage } from '@/utils/checks'
import { rowsOf } from '@/utils/request'
import type { Id } from '@/utils/types'
import { keptPeriod, textOf } from '../rules'

export const CLAIMED = 1
export const GIVEN = 3

export const COUPON_TYPES: (Option<number> & { tone: Tone })[] = [
  { value: 1, label: '满减券', tone: 'red' },
  { value: 2, label: '折扣券', tone: 'blue' },
  { value: 3, label: '随机金额券', tone: 'purple' },
]

export const blankCoupon = () => ({
  couponName: '',
  publishNum: '',
  useType: 1,
  goodsList: [] as ActivityGoods[],
  claimPeriod: [] as string[],
  useTimeType: 1,
  usePeriod: [] as string[],
  cycle: '',
  publishType: CLAIMED,
  limitQuota: '',
  couponType: 1,
  /** `jianmian` is the amount of a 满减券, `zhe` the discount of a 折扣券. */
  jianmian: '',
  zhe: '',
  discountLimitAmount: '',
  randomMin: '',
  randomMax: '',
  publishAmount: '',
  limitReceive: '',
})
/**
 * Derived from the blank form, so a field added there must also be filled in `readCoupon` before
 * the code compiles.
 */
export type CouponForm = ReturnType<typeof blankCoupon>

/** Loads all goods of a coupon in one page: the next save would drop any that are missing. */
export const goodsOfCoupon = (couponId: Id) => rowsOf(sellerCouponGoodsList({ couponId, pageSize: 10000 }))

/**
 * Without `isEdit`, the name and both periods start empty, while the goods and the other terms are
 * taken over.
 */
export function readCoupon(stored: CouponInfo, goodsList: ActivityGoods[], isEdit: boolean): CouponForm {
  const couponType = Number(stored.couponType) || 1
  // A stored 0, a missing value or text that is no number becomes '', so the input looks empty
  // instead of showing 0.
  const unlessZero = (key: keyof CouponInfo) => (Number(stored[key]) ? textOf(stored[key]) : '')
  return {
    couponName: isEdit ? textOf(stored.couponName) : '',
    claimPeriod: isEdit ? keptPeriod([stored.publishStartTime, stored.publishEndTime]) : [],
    usePeriod: isEdit ? keptPeriod([stored.effectiveStart, stored.effectiveEnd]) : [],
    goodsList,
    useType: Number(stored.useType) || 1,
    useTimeType: Number(stored.effectiveTimeType) || 1,
    publishType: Number(stored.publishType) || CLAIMED,
    couponType,
    publishNum: unlessZero('publishNum'),
    cycle: unlessZero('cycle'),
    limitQuota: unlessZero('limitQuota'),
    // `publishValue` is an amount or a discount, depending on the type of coupon.
    jianmian: couponType === 1 ? unlessZero('publishValue') : '',
    zhe: couponType === 2 && Number(stored.publishValue) >= 1 ? textOf(stored.publishValue) : '',
    discountLimitAmount: unlessZero('discountLimitAmount'),
    randomMin: unlessZero('randomMin'),
    randomMax: unlessZero('randomMax'),
    publishAmount: unlessZero('publishAmount'),
    limitReceive: textOf(stored.limitReceive),
  }
}

/**
 * Keeps a typed discount between 1 and 100: 150 becomes '100' and 0.5 becomes '1'. Empty text, 0
 * and text that is no number are returned as typed, because their value is falsy.
 */
export const zhekouInput: Clean = (typed) => {
  const value = Number(typed)
  return value > 100 ? '100' : value && value < 1 ? '1' : typed
}

/**
 * Only claimed coupons are checked. A limit of "1.5" is turned down for its point, and 10 claims
 * each against 5 coupons for exceeding the total. An empty limit counts as 0 and passes both
 * checks.
 */
export const couponMessage = ({ publishType, limitReceive, claimPeriod, publishNum }: CouponForm) =>
  publishType === CLAIMED
    ? firstMessage(
        limitReceive.includes('.') && '请输入正确的每人限领次数',
        !claimPeriod.length && '请选择活动时间',
        Number(limitReceive) > Number(publishNum) && '每人限领次数不能超过发放总数',
      )
    : undefined

/**
 * Spreading `false` adds nothing, so text left in the fields of another coupon type is not sent. A
 * coupon that is not claimed has no claim period and a limit of 0. Goods 3 and 7 are sent as
 * "3,7", and `goodsIds` is absent if the list is empty.
 */
export function couponBody(form: CouponForm): CouponBody {
  const { couponName, publishNum, useType, useTimeType, publishType, limitQuota, couponType, goodsList } = form
  const { discountLimitAmount, randomMin, randomMax, publishAmount, claimPeriod, usePeriod } = form
  const isClaimed = publishType === CLAIMED
  return {
    ...{ couponName, publishNum, useType, useTimeType, publishType, limitQuota, couponType },
    ...(couponType === 1 && { publishValue: form.jianmian }),
    ...(couponType === 2 && { publishValue: form.zhe, discountLimitAmount }),
    ...(couponType === 3 && { randomMin, randomMax, publishAmount }),
    ...(isClaimed && { publishStartTime: claimPeriod[0], publishEndTime: claimPeriod[1] }),
    limitReceive: isClaimed ? form.limitReceive : 0,
    effectiveStart: usePeriod[0] ?? '',
    effectiveEnd: usePeriod[1] ?? '',
    ...(useTimeType !== 1 && { cycle: form.cycle }),
    ...(goodsList.length > 0 && { goodsIds: goodsList.map(({ goodsId }) => goodsId).join() }),
  }
}

/**
 * Type 2 counts days from the claim. Any other type shows fixed dates, and a missing date leaves
 * its side of the "~" empty.
 */
export const validityText = ({ effectiveTimeType, effectiveStart, effectiveEnd, cycle }: CouponInfo) =>
  Number(effectiveTimeType) === 2 ? `领券当日起${cycle}天内可以使用` : `${effectiveStart ?? ''}~${effectiveEnd ?? ''}`

export function benefitText(coupon: CouponInfo) {
  const { couponType, publishValue, discountLimitAmount: cap } = coupon
  if (Number(couponType) === 3)
    return `在${coupon.randomMin}~${coupon.randomMax}元范围内随机生成，总共不超过${coupon.publishAmount}元`
  if (Number(couponType) === 1) return `满足使用门槛后可以减免${publishValue}元`
  // Reached for any type except 1 and 3. The stored discount is out of 100 and is shown out of 10,
  // so 85 reads "8.5折". A cap of 0 or none adds no text.
  return `满足使用门槛后可以减免${(Number(publishValue) / 10).toFixed(1)}折${Number(cap) ? ` 最多可以优惠${cap}元` : ''}`
}
