export interface Prize {
  prizeId: number
  prizeName: string
  /** One of the two. */
  points?: number
  couponId?: number
}

export interface Draw {
  drawId: number
  name: string
  /** 1 grid, 2 wheel, 3 scratch card, 4 shake, 5 flip card. */
  drawType: number
  startTime: string
  endTime: string
  /** A day with `ruleType` 1, else in all. */
  ruleNum: number
  ruleType: number
  integralUse: number
  /** Yuan for each draw; 0 for none. */
  price: number
  prizes: Prize[]
  /** The next result, if it is fixed: a `prizeId`, or 0 for no prize. */
  next?: number
}

export interface DrawRecord {
  recordId: number
  drawId: number
  memberId: number
  memberName: string
  prize?: Prize
  paySn: string
  recordTime: string
}

declare module '../../world' {
  interface World {
    draws: Draw[]
    /** Newest first. */
    drawRecords: DrawRecord[]
  }
}
