import type { LadderGroupInfo, PinGroupInfo, PresaleInfo } from '../goods/types'

type Id = number | string
type Amount = number | string

/** What a coupon is worth and what it holds for, as every coupon row shows it. */
export interface CouponInfo {
  couponName: string
  /** 2: a discount; else an amount. */
  couponType: number
  /** "满减券" and the like. */
  couponTypeValue: string
  /** Yuan, or the discount. */
  publishValue: number | string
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
  couponMemberId: number | string
  /** 1 not yet used, 2 used, 3 expired. */
  useState: number
  /** Above 0: the shop whose coupon it is. */
  storeId?: number | string | null
  /** 2: for `goodsIds`, 3: for `cateIds`. */
  useType?: number
  goodsIds?: string | null
  cateIds?: string | null
}

/** A coupon of the coupon centre. */
export interface CentreCoupon extends CouponInfo {
  couponId: Id
  /** 1: the member holds it. */
  useState?: number
  storeId?: Id | null
  useType?: number
  goodsIds?: string | null
  cateIds?: string | null
  /** 1: for newly registered members only. */
  publishCrowd?: number
}

/** The seckill of a decorated page's block. */
export interface IndexSeckill {
  /** "0": not started. */
  state: string
  startTime?: string
  endTime?: string
  randomSeckillGoodsList?: object[] | null
}

/** A coupon that a shop offers. */
export interface ShopCoupon extends CouponInfo {
  couponId: Id
  storeId: Id
  /** The highest amount of a random one (type 3). */
  randomMax?: Amount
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

/** A seckill, or an ordinary activity price in the same shape. */
export interface SeckillDetail {
  /** 1 announced, 2 running. */
  state: number
  seckillPrice: Amount
  /** Set for an ordinary activity price. */
  usualPrice?: Amount
  productPrice: Amount
  startTime?: string
  endTime?: string
  /** Seconds. */
  distanceEndTime?: number
  isRemind?: boolean | number
  /** The product within its time slot. */
  stageProductId?: Id
  productId?: Id | null
  /** Most pieces one member may buy; 0 for no limit. */
  upperLimit?: number
  productStock?: number
  seckillStock?: number
}

export type UsualDetail = Omit<SeckillDetail, 'seckillPrice'> & { usualPrice: Amount }

/** As the backend sends it: whether it runs is found out on the phone. */
export interface PreSellDetail extends Omit<PresaleInfo, 'pre_run'> {
  productId?: Id | null
  buyLimit?: number
}

export interface LadderDetail extends Omit<LadderGroupInfo, 'ladder_run'> {
  productId?: Id | null
  endTime?: string
  joinedNum: number
  buyLimitNum?: number
}

export interface SpellDetail extends PinGroupInfo {
  spellId: Id
  goodsId: Id
  productId?: Id | null
  productPrice: Amount
  /** 1: whoever opens a group pays `leaderPrice`. */
  leaderIsPromotion?: number
  endTime?: string
  buyLimit?: number
}

/** A pin group that still lacks members. */
export interface SpellTeam {
  spellTeamId: Id
  memberList: { memberAvatar: string; memberName: string; isLeader?: number }[]
  leaderMemberName: string
  /** Of the whole activity. */
  joinedNum: number
  missingNum: number
  /** Seconds. */
  distanceEndTime: number
  isSelf?: boolean | number
}
