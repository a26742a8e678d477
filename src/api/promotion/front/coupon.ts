import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing, Pagination } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Value and conditions of a coupon (墟券). All types of coupon records have these fields. */
export interface CouponInfo {
  couponName: string
  /** 1 an amount off, 2 a discount, 3 a random amount. */
  couponType: number
  /** Name of the type, such as "满减券". */
  couponTypeValue: string
  /** Yuan. For a discount, the rate that is still paid: 8.5 and 85 both mean 85% of the price (8.5折). */
  publishValue: Amount
  couponContent: string
  useTypeValue: string
  effectiveStart: string
  /** Last day on which the coupon is valid. */
  effectiveEnd: string
  /** Rules of use; may be empty. */
  description?: string | null
  /** Maximum number per member; 0 for no limit. */
  limitReceive: number
}

export interface MemberCoupon extends CouponInfo {
  couponMemberId: Id
  /** 1 not yet used, 2 used, 3 expired. */
  useState: number
  /** Shop where the coupon is valid; 0 or empty for a coupon of the platform. */
  storeId?: Id | null
  /** 2: valid for `goodsIds`; 3: valid for the categories in `cateIds`. */
  useType?: number
  goodsIds?: string | null
  cateIds?: string | null
}

/** Coupon that members can take, as the coupon centre and the coupon popups list it. */
export interface CentreCoupon extends CouponInfo {
  couponId: Id
  /** 1 can be taken, 2 already taken, 3 none left. */
  receivedState?: number
  /** 1: the member has taken this coupon and not used it yet. */
  useState?: number | string
  storeId?: Id | null
  useType?: number
  goodsIds?: string | null
  cateIds?: string | null
  /** 1: for newly registered members only. */
  publishCrowd?: number
}

/** Coupon that a shop offers. */
export interface ShopCoupon extends CouponInfo {
  couponId: Id
  storeId: Id
  /** Highest possible amount of a random coupon (type 3). */
  randomMax?: Amount
  /** Period in which the coupon can be taken. */
  publishStartTime?: string
  publishEndTime?: string
  /** Number of coupons taken, and number of coupons in total. */
  receivedNum?: number
  publishNum?: number
  /** 1 can be taken, 2 already taken, 3 none left. */
  isReceive: number
  /** If the member has taken the coupon: 1 not yet used, 2 used, 3 expired. Otherwise empty. */
  useState?: number | string | null
  useType?: number
  goodsIds?: string | null
  cateIds?: string | null
}

/** Coupon that the member has just taken. For a random coupon, `publishValue` is the amount that was drawn. */
export type TakenCoupon = Pick<CouponInfo, 'publishValue' | 'couponContent'>

interface CentreQuery {
  current?: number
  pageSize: number
  isSelected: boolean
  categoryId?: Id
  /** "pay": coupons to offer after a payment. */
  source?: string
  /** 10: coupons for the popup of the home tab. */
  publishType?: number
}

export interface CouponCategory {
  categoryId: Id
  categoryName: string
}

/** Returns the member's coupons; `type` 2 limits them to red-packet coupons. */
export const couponList = get('v3/promotion/front/coupon/list')<
  Paging & { useState: string; type?: number },
  Listing<MemberCoupon>
>

export const couponStoreCouponList = get('v3/promotion/front/coupon/storeCouponList')<
  Partial<Paging> & { storeId: Id; cartType?: number; productId?: Id },
  Listing<ShopCoupon>
>

export const couponReceiveCoupon = get('v3/promotion/front/coupon/receiveCoupon')<
  { couponId: Id; cartType?: number },
  TakenCoupon
>

/** Returns the price after the best coupon. `productPrice`: price before it, by default the ordinary price. */
export const couponQueryBestCoupon = get('v3/promotion/front/coupon/queryBestCoupon')<
  { productId: Id; productPrice?: Amount },
  { finalPrice?: Amount | null } | null
>

/** Returns the offered coupons. `receivedState` says whether the member can still take one. */
export const couponCouponCenter = get('v3/promotion/front/coupon/couponCenter')<
  CentreQuery,
  { couponList: CentreCoupon[] | null; categoryList?: CouponCategory[] | null; pagination?: Pagination }
>

/** Returns the coupon of a coupon link; `couponList` is missing once the offer has ended. */
export const couponAppointCopon = get('/v3/promotion/front/coupon/appointCopon')<
  Paging & { couponId?: Id; isSelected: boolean },
  { couponList?: (CentreCoupon & { isShow: number })[] | null; couponMemberList?: MemberCoupon[] | null }
>

/** Takes all coupons that the home tab offers. */
export const couponOneTouchReceiveCoupon = get('v3/promotion/front/coupon/oneTouchReceiveCoupon')<void>
