/** A coupon as the shop or platform offers it. */
export interface Coupon {
  couponId: number
  /** 0: the platform's. */
  storeId: number
  couponName: string
  /** 1 amount off, 2 discount, 3 random amount. */
  couponType: 1 | 2 | 3
  /** Yuan; 折 (8.5) for type 2; the least amount for type 3. */
  publishValue: number
  /** The most that a discount takes off. */
  discountLimitAmount?: number
  /** What all random amounts may come to. */
  publishAmount?: number
  randomMax: number
  /** Goods total from which it can be used. */
  limitQuota: number
  publishNum: number
  receivedNum: number
  /** How many one member may take; 0 for no limit. */
  limitReceive: number
  effectiveStart: string
  effectiveEnd: string
  /** A copy holds for so many days from its taking, in place of the period above. */
  cycle?: number
  /** When it can be taken; else until it ends. */
  claimPeriod?: [start: string, end: string]
  /** Given by an activity: nobody takes it himself. */
  isGiven?: boolean
  /** Stopped by its shop, with all copies. */
  isInvalid?: boolean
  /** Gone from its shop's list. */
  isDeleted?: boolean
  /** 1 everything, 2 `goodsIds`, 3 `cateIds`. */
  useType: 1 | 2 | 3
  goodsIds: number[]
  cateIds: number[]
  description: string
  /** Drawn on a visit to the shop: never offered in lists, used like a coupon of the shop. */
  isVisit?: boolean
  /** Offered only on the page that its link opens. */
  isAppointed?: boolean
}

/** A member's copy of a coupon. */
export interface MemberCoupon {
  couponCode: string
  couponId: number
  memberId: number
  /** Drawn value of a random amount; else the coupon's. */
  value: number
  /** 1 unused, 2 used, 3 expired. */
  useState: 1 | 2 | 3
  receiveTime: string
  orderSn: string
}

declare module '../../world' {
  interface World {
    coupons: Coupon[]
    memberCoupons: MemberCoupon[]
  }
}
