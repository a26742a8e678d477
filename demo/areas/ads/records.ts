import type { AdTerms } from '@/api/promotion/seller/adLottery'

/** With a `couponId` a video ad, else a red packet. */
export type Terms = AdTerms & { startTime: string; endTime: string }

export interface Join {
  memberId: number
  time: string
}

/** An activity that has passed its audit. Its states come from the clock: see `lottery.ts`. */
export interface AdLottery {
  id: number
  storeId: number
  createTime: string
  terms: Terms
  isInvalid?: boolean
  joins: Join[]
  /** There once it is drawn. */
  winners?: (Join & { amount: number })[]
}

export interface AdAudit {
  id: number
  psn: string
  storeId: number
  /** The activity that it changes, or that came of it. */
  adLotteryId?: number
  /** 1 waiting, 2 passed, 3 refused, 4 to be sent again. */
  auditStatus: number
  createTime: string
  auditTime?: string
  remarks?: string
  opinion?: string
  terms: Terms
}

interface AdVisit extends Join {
  sessionToken: string
  adLotteryId: number
  /** Its end, or its last heartbeat. */
  lastTime: string
}

declare module '../../world' {
  interface World {
    /** Newest first, like the next two. */
    adLotteries: AdLottery[]
    adAudits: AdAudit[]
    adVisits: AdVisit[]
  }
}
