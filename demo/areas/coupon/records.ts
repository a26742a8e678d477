/** A coupon as the shop or platform offers it. */
export interface Coupon {
  couponId: number
  /** 0: the platform's. */
  storeId: number
  couponName: string
  /** 1 amount off, 2 discount, 3 random amount. */
  couponType: 1 | 2 | 3
  /** Yuan, or 折 for type 2. */
  publishValue: number
  randomMax: number
  /** Goods total from which it can be used. */
  limitQuota: number
  publishNum: number
  receivedNum: number
  /** How many one member may take; 0 for no limit. */
  limitReceive: number
  effectiveStart: string
  effectiveEnd: string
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
