/** A coupon (墟券) that a shop or the platform offers. */
export interface Coupon {
  couponId: number
  /** 0 for the platform's coupons. */
  storeId: number
  couponName: string
  /** 1 amount off, 2 discount, 3 random amount. */
  couponType: 1 | 2 | 3
  /** Type 1: yuan. Type 2: 折, so 8.5 means 15% off. Type 3: the lowest amount in yuan. */
  publishValue: number
  /** Highest discount in yuan. */
  discountLimitAmount?: number
  /** Total yuan of all random amounts (type 3). */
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
  /** A copy is valid for this number of days after it was taken, instead of the period above. */
  cycle?: number
  /** When members can take it. By default until `effectiveEnd`. */
  claimPeriod?: [start: string, end: string]
  /** Only activities give this coupon. Members cannot take it. */
  isGiven?: boolean
  /** The shop has stopped the coupon. All its copies are invalid too. */
  isInvalid?: boolean
  /** Deleted from the shop's list. */
  isDeleted?: boolean
  /** Valid for 1 all goods, 2 `goodsIds`, 3 `cateIds`. */
  useType: 1 | 2 | 3
  goodsIds: number[]
  cateIds: number[]
  description: string
  /** Prize of a shop's activity (探店红包). Lists do not offer it, but it is used like a shop's coupon. */
  isVisit?: boolean
  /** Offered only on the page that its link opens. */
  isAppointed?: boolean
}

/** A member's copy of a coupon. */
export interface MemberCoupon {
  couponCode: string
  couponId: number
  memberId: number
  /** Type 3: the random amount of this copy, in yuan. Other types: the coupon's `publishValue`. */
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
