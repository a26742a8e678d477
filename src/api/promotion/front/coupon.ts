import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing, Pagination } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** What a coupon is worth and what it holds for, as every coupon row shows it. */
export interface CouponInfo {
  couponName: string
  /** 2: a discount; else an amount. */
  couponType: number
  /** "满减券" and the like. */
  couponTypeValue: string
  /** Yuan, or the discount. */
  publishValue: Amount
  couponContent: string
  useTypeValue: string
  effectiveStart: string
  effectiveEnd: string
  /** The rules; none when empty. */
  description?: string | null
  /** How many one member may receive; 0 for no limit. */
  limitReceive: number
}

export interface MemberCoupon extends CouponInfo {
  couponMemberId: Id
  /** 1 not yet used, 2 used, 3 expired. */
  useState: number
  /** Above 0: the shop whose coupon it is. */
  storeId?: Id | null
  /** 2: for `goodsIds`, 3: for `cateIds`. */
  useType?: number
  goodsIds?: string | null
  cateIds?: string | null
}

/** A coupon of the coupon centre. */
export interface CentreCoupon extends CouponInfo {
  couponId: Id
  /** 1 can be taken, 2 already taken, 3 none left. */
  receivedState?: number
  /** 1: the member holds it; empty without one. */
  useState?: number | string
  storeId?: Id | null
  useType?: number
  goodsIds?: string | null
  cateIds?: string | null
  /** 1: for newly registered members only. */
  publishCrowd?: number
}

/** A coupon that a shop offers. */
export interface ShopCoupon extends CouponInfo {
  couponId: Id
  storeId: Id
  /** The highest amount of a random one (type 3). */
  randomMax?: Amount
  /** When it can be taken. */
  publishStartTime?: string
  publishEndTime?: string
  /** So many are gone, of so many in all. */
  receivedNum?: number
  publishNum?: number
  /** 1 can be taken, 2 already taken, 3 none left. */
  isReceive: number
  /** The member's copy: 1 not yet used, 2 used, 3 expired; empty without one. */
  useState?: number | string | null
  useType?: number
  goodsIds?: string | null
  cateIds?: string | null
}

/** A coupon that was just taken, with the amount that a random one has got. */
export type TakenCoupon = Pick<CouponInfo, 'publishValue' | 'couponContent'>

interface CentreQuery {
  current?: number
  pageSize: number
  isSelected: boolean
  categoryId?: Id
  /** "pay" after a payment. */
  source?: string
  /** 10: those that the home tab offers by itself. */
  publishType?: number
}

export interface CouponCategory {
  categoryId: Id
  categoryName: string
}

/** `type` 2: only those that count as red packets. */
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

/** What a product costs after the best coupon; `productPrice` stands in for its ordinary price. */
export const couponQueryBestCoupon = get('v3/promotion/front/coupon/queryBestCoupon')<
  { productId: Id; productPrice?: Amount },
  { finalPrice?: Amount | null } | null
>

/** Coupons that a member can take now. */
export const couponCouponCenter = get('v3/promotion/front/coupon/couponCenter')<
  CentreQuery,
  { couponList: CentreCoupon[] | null; categoryList?: CouponCategory[] | null; pagination?: Pagination }
>

/** What a coupon's link offers; no `couponList` once it has ended. */
export const couponAppointCopon = get('/v3/promotion/front/coupon/appointCopon')<
  Paging & { couponId?: Id; isSelected: boolean },
  { couponList?: (CentreCoupon & { isShow: number })[] | null; couponMemberList?: MemberCoupon[] | null }
>

/** Takes all that the home tab offers. */
export const couponOneTouchReceiveCoupon = get('v3/promotion/front/coupon/oneTouchReceiveCoupon')<void>
