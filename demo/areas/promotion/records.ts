/** Fields of every activity and discount. To check the times use `isRunning` and `isOver`: they respect `mark`. */
export interface Plan {
  promotionId: number
  promotionType: number
  promotionName: string
  startTime: string
  endTime: string
  /** Hides the plan from buyers. "waiting" and "refused" are for the audit of seckill goods. */
  mark?: 'draft' | 'invalid' | 'waiting' | 'refused'
  /** Removed from the seller's list. Orders still refer to it. */
  isDeleted?: boolean
}

type ByProduct<Value = number> = Record<number, Value>

/** Fields of every activity. An activity belongs to the shop of its goods. */
interface ActivityBase extends Plan {
  goodsId: number
  /** Further goods that take part. */
  moreGoodsIds?: number[]
  labelId?: number
  /** Activity prices. A product without one takes part only in a cashback queue (602). */
  prices: ByProduct
  /** Pieces that the activity has left. Without it, the products' own stock counts. */
  stocks?: ByProduct
  /** Pieces that each buyer may take; 0 for no limit. */
  buyLimit: number
  /** Limits of single products. They replace `buyLimit`. */
  limits?: ByProduct
  saleNum: number
}
export interface Team {
  spellTeamId: number
  /** The first member is the leader. */
  memberIds: number[]
  endTime: string
  /** 1 forming, 2 complete, 3 failed. */
  state: 1 | 2 | 3
}
export interface Pin extends ActivityBase {
  promotionType: 102
  leaderPrices: ByProduct
  requiredNum: number
  /** Hours until a new pin group expires. */
  cycle: number
  /** Whether a pin group that lacks members when its time ends counts as complete. */
  isSimulateGroup: boolean
  teams: Team[]
}
export interface Presale extends ActivityBase {
  promotionType: 103
  /** 1 deposit now and balance later, 2 full payment. */
  type: 1 | 2
  /** `firstExpand` is the amount that the deposit counts for when the balance is paid. */
  deposits: ByProduct<{ firstMoney: number; firstExpand: number }>
  remainStartTime: string
  remainEndTime: string
  deliverTime: string
}
/** An item that a shop offers in a stage of a platform seckill (秒杀). */
export interface Seckill extends ActivityBase {
  promotionType: 104
  seckillId: number
  stageId: number
  stageProductId: number
  stocks: ByProduct
  remindMemberIds: number[]
}
export interface LadderGroup extends ActivityBase {
  promotionType: 105
  advanceDeposit: number
  isRefundDeposit: 0 | 1
  joinedNum: number
  /** In ascending order. */
  rules: { joinGroupNum: number }[]
  /** By product: a value for each of the `rules`. `discountType` 1: price in yuan, 2: discount in 折 (9 is 10% off). See `ladderLevels`. */
  ladders: ByProduct<number[]>
  discountType: 1 | 2
  remainStartTime: string
  remainEndTime: string
}
export interface UsualPrice extends ActivityBase {
  promotionType: 106
  /** Regional activity that the price belongs to. */
  usualId?: number
  /** Page that lists the price: 1 special prices, 2 (the default) discounts. */
  bargainType?: 1 | 2
}
export interface CashBackQueue extends ActivityBase {
  promotionType: 602
  moreGoodsIds: number[]
  finalAmount: number
  /** Part of a payment at the shop that is paid back, such as 0.1. It replaces `finalAmount`. */
  share?: number
  spreaderAmount: number
}
export type Activity = Pin | Presale | Seckill | LadderGroup | UsualPrice | CashBackQueue

export interface Level {
  /** Minimum to reach this level: yuan, or pieces for type 204. */
  fullValue: number
  /** Type 201: yuan off. Other types: percentage of the price that is still paid. */
  minusValue: number
  giftGoodsId?: number
  couponId?: number
}

/** Discount for a total (type 201: yuan off, 203: percentage) or for a number of pieces (type 204: percentage). */
export interface FullDiscount extends Plan {
  promotionType: 201 | 203 | 204
  storeId: number
  levels: Level[]
}

export interface SeckillStage {
  stageId: number
  stageName: string
  startTime: string
  endTime: string
}

/** Seckill run by the platform. Shops sign up goods for its stages. */
export interface PlatformSeckill {
  seckillId: number
  seckillName: string
  picture: string
  startTime: string
  endTime: string
  joinStartTime: string
  joinEndTime: string
  stages: SeckillStage[]
}

export interface ActivityLabel {
  labelId: number
  labelName: string
  /** Type of the activities that can have this label. */
  promotionType: number
  isShow: 0 | 1
}

declare module '../../world' {
  interface World {
    activities: Activity[]
    fullDiscounts: FullDiscount[]
    seckills: PlatformSeckill[]
    activityLabels: ActivityLabel[]
  }
}
