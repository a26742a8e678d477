interface ActivityBase {
  promotionId: number
  promotionName: string
  goodsId: number
  startTime: string
  endTime: string
  /** Price by product, where the activity has one. */
  prices: Record<number, number>
  /** Units each buyer may take; 0 for no limit. */
  buyLimit: number
  saleNum: number
}
export interface Pin extends ActivityBase {
  promotionType: 102
  leaderPrices: Record<number, number>
  requiredNum: number
  teams: { spellTeamId: number; memberIds: number[]; endTime: string; state: 1 | 2 | 3 }[]
}
export interface Presale extends ActivityBase {
  promotionType: 103
  /** 1 deposit now and balance later, 2 full payment. */
  type: 1 | 2
  firstMoney: number
  /** What the deposit counts for in the balance. */
  firstExpand: number
  remainStartTime: string
  remainEndTime: string
  deliverTime: string
}
export interface Seckill extends ActivityBase {
  promotionType: 104
  stageProductId: number
  seckillStock: number
  remindMemberIds: number[]
}
export interface LadderGroup extends ActivityBase {
  promotionType: 105
  advanceDeposit: number
  joinedNum: number
  /** By rising number of buyers; `off` is the share of the price that is paid, 0.9 for 10% less. */
  rules: { joinGroupNum: number; off: number }[]
  remainStartTime: string
  remainEndTime: string
}
export interface UsualPrice extends ActivityBase {
  promotionType: 106
}
export interface CashBackQueue extends ActivityBase {
  promotionType: 602
  /** The goods that take part besides `goodsId`. */
  moreGoodsIds: number[]
  finalAmount: number
  /** For an amount that is paid in a shop: this part of it comes back, in place of `finalAmount`. */
  share?: number
  spreaderAmount: number
}
export type Activity = Pin | Presale | Seckill | LadderGroup | UsualPrice | CashBackQueue

declare module '../../world' {
  interface World {
    activities: Activity[]
  }
}
