/** What has a name and a period, and is published before buyers meet it. Ask `isRunning` and `isOver`: they know the marks. */
export interface Plan {
  promotionId: number
  promotionType: number
  promotionName: string
  startTime: string
  endTime: string
  /** Keeps it from buyers. 'waiting' and 'refused' are the audit of a seckill goods. */
  mark?: 'draft' | 'invalid' | 'waiting' | 'refused'
  /** Gone from its shop's list; orders still name it. */
  isDeleted?: boolean
}

type ByProduct<Value = number> = Record<number, Value>

/** Its shop is that of its goods. */
interface ActivityBase extends Plan {
  goodsId: number
  /** The goods that take part besides `goodsId`. */
  moreGoodsIds?: number[]
  labelId?: number
  /** A product without a price takes no part. */
  prices: ByProduct
  /** What is left of the pieces that were set aside; without it the product's own stock holds. */
  stocks?: ByProduct
  /** Units each buyer may take; 0 for no limit. */
  buyLimit: number
  /** In place of `buyLimit`. */
  limits?: ByProduct
  saleNum: number
}
export interface Team {
  spellTeamId: number
  /** The leader first. */
  memberIds: number[]
  endTime: string
  /** 1 forming, 2 complete, 3 failed. */
  state: 1 | 2 | 3
}
export interface Pin extends ActivityBase {
  promotionType: 102
  leaderPrices: ByProduct
  requiredNum: number
  /** Hours that a team lasts. */
  cycle: number
  /** A team that stays short is completed all the same. */
  isSimulateGroup: boolean
  teams: Team[]
}
export interface Presale extends ActivityBase {
  promotionType: 103
  /** 1 deposit now and balance later, 2 full payment. */
  type: 1 | 2
  /** `firstExpand` is what the deposit counts for in the balance. */
  deposits: ByProduct<{ firstMoney: number; firstExpand: number }>
  remainStartTime: string
  remainEndTime: string
  deliverTime: string
}
/** One goods that is signed up for a stage. */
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
  /** By rising number of buyers. */
  rules: { joinGroupNum: number }[]
  /** One for each rule: yuan with `discountType` 1, 折 (9 for a tenth less) with 2. `ladderLevels` gives the prices. */
  ladders: ByProduct<number[]>
  discountType: 1 | 2
  remainStartTime: string
  remainEndTime: string
}
export interface UsualPrice extends ActivityBase {
  promotionType: 106
  /** The regional activity that it belongs to. */
  usualId?: number
  /** The shop's list that shows it: 1 special prices, else discounts. */
  bargainType?: 1 | 2
}
export interface CashBackQueue extends ActivityBase {
  promotionType: 602
  moreGoodsIds: number[]
  finalAmount: number
  /** For an amount that is paid in a shop: this part of it comes back, in place of `finalAmount`. */
  share?: number
  spreaderAmount: number
}
export type Activity = Pin | Presale | Seckill | LadderGroup | UsualPrice | CashBackQueue

export interface Level {
  /** Yuan, or pieces for 204. */
  fullValue: number
  /** Yuan off for 201; else the percent that is paid. */
  minusValue: number
  giftGoodsId?: number
  couponId?: number
}

/** Holds for all goods of a shop: 201 an amount off, 203 a discount from an amount, 204 one from a number of pieces. */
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

/** Run by the platform; shops sign goods up for its stages. */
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
  /** The kind of activity that it is for. */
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
