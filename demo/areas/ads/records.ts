import type { AdTerms } from '@/api/promotion/seller/adLottery'

/** Terms of an activity. With a `couponId` it is a video ad, else a red packet (探店红包). */
export type Terms = AdTerms & { startTime: string; endTime: string }

export interface Join {
  memberId: number
  time: string
}

/** An activity that has passed its audit. `lottery.ts` derives its state from the current time. */
export interface AdLottery {
  id: number
  storeId: number
  createTime: string
  terms: Terms
  isInvalid?: boolean
  joins: Join[]
  /** Set by the draw. */
  winners?: (Join & { amount: number })[]
}

export interface AdAudit {
  id: number
  psn: string
  storeId: number
  /** The activity that this audit changes or has created. */
  adLotteryId?: number
  /** 1 waiting, 2 passed, 3 refused, 4 must be submitted again. */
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
  /** When the visitor left, or the last heartbeat. */
  lastTime: string
}

declare module '../../world' {
  interface World {
    /** Newest first, like `adAudits` and `adVisits`. */
    adLotteries: AdLottery[]
    adAudits: AdAudit[]
    adVisits: AdVisit[]
  }
}
