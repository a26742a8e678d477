/*
 * Lets a seller list, read, save, delete and invalidate coupons. `CouponTerms` holds what reading
 * and saving have in common; `CouponInfo` adds state and counters for display, and `CouponBody`
 * adds what only a save needs. `couponId` ties the calls together: a row of a list supplies the id
 * for the detail, goods and change calls.
 */
import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { ActivityGoods } from './activity'

export interface CouponTerms {
  couponName: string
  /** 1 an amount off, 2 a discount, 3 a random amount. */
  couponType: number
  /** Yuan; for a discount, the percentage of the price that is paid. */
  publishValue?: Amount | null
  discountLimitAmount?: Amount | null
  /**
   * Lowest and highest worth of a coupon with `couponType` 3; the other types state their worth in
   * `publishValue`.
   */
  randomMin?: Amount | null
  randomMax?: Amount | null
  publishAmount?: Amount | null
  limitQuota: Amount
  publishNum: Amount
  /** 1 taken by members, 3 given out by an activity. */
  publishType: number
  publishStartTime?: string | null
  publishEndTime?: string | null
  limitReceive: Amount
  effectiveStart?: string | null
  effectiveEnd?: string | null
  /**
   * Counts only when the period type is 2; with type 1, `effectiveStart` and `effectiveEnd` set
   * the period.
   */
  cycle?: Amount | null
  /** 1 all goods, 2 selected goods. */
  useType: number
}

export interface CouponInfo extends CouponTerms {
  couponId: Id
  /** 1 a fixed period, 2 `cycle` days. Requests call this field `useTimeType`. */
  effectiveTimeType: number
  couponContent?: string
  state: Id
  stateValue: string
  receivedNum: Amount
  usedNum: Amount
  remainNum: Amount
}

/**
 * A loaded `CouponInfo` cannot be sent back unchanged: an `effectiveTimeType` of 2 has to be
 * copied to `useTimeType`. Add and update share this type, so the compiler does not notice an
 * update without `couponId`.
 */
export type CouponBody = CouponTerms & { couponId?: Id; useTimeType: number; goodsIds?: string }
type Named = { couponId: Id }

export const sellerCouponList = get('v3/promotion/seller/mobile/coupon/list')<
  { current: number; state?: Id; couponName?: string; couponType?: Id },
  Listing<CouponInfo>
>
export const sellerCouponSendList = get('v3/promotion/seller/mobile/coupon/sendList')<
  Paging & { couponName: string },
  Listing<CouponInfo>
>
export const sellerCouponDetail = get('v3/promotion/seller/coupon/detail')<Named, CouponInfo>
export const mobileCouponDetail = get('v3/promotion/seller/mobile/coupon/detail')<Named, CouponInfo>
/**
 * Takes a `pageSize` but no page number, so goods beyond that size cannot be asked for with this
 * type.
 */
export const sellerCouponGoodsList = get('v3/promotion/seller/coupon/goodsList')<
  Named & { pageSize: number },
  { list?: ActivityGoods[] }
>
export const sellerCouponAdd = post('v3/promotion/seller/mobile/coupon/add')<CouponBody>
export const sellerCouponUpdate = post('v3/promotion/seller/mobile/coupon/update')<CouponBody>
export const sellerCouponDel = post('v3/promotion/seller/mobile/coupon/del')<Named>
export const sellerCouponInvalid = post('v3/promotion/seller/mobile/coupon/invalid')<Named>
