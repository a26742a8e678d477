export interface Prize {
  prizeId: number
  prizeName: string
  /** A prize has either `points` or a `couponId`. */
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
  /** Draws allowed to each member: per day if `ruleType` is 1, else in total. */
  ruleNum: number
  ruleType: number
  integralUse: number
  /** Price of one draw in yuan; 0 if it is free. */
  price: number
  prizes: Prize[]
  /** Result of the next draw, if the hook has fixed it: a `prizeId`, or 0 for no prize. */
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
    /** Newest first within each draw. */
    drawRecords: DrawRecord[]
  }
}
