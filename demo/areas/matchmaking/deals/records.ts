import type * as Ly from '@/api/zozorazor/deals'
import type { Offer, Practice, QualificationFile } from '@/api/zozorazor/matchmaker'
import type { RightsLogEntry } from '@/api/zozorazor/packages'

// Fields named "…At" and "…Until" are milliseconds. A matchmaker's id is that of the mall member.

/** Two people recommended to each other; both see it as the same item. */
export interface Pair {
  itemId: number
  memberIds: [number, number]
  /** By member: 1 interest, 2 unsuitable. */
  decisions: Record<number, number>
  madeAt: number
  decideUntil: number
  /** Once both agree it is a demand, in the name of who agreed first. */
  agreedAt?: number
  askerId?: number
  /** One of them has chosen to do without a matchmaker, before the other agreed. */
  byThemselves?: boolean
  /** They have each other's number, and arrange the rest themselves. */
  hasNumbers?: boolean
}

export interface Quote extends Offer {
  itemId: number
  mmId: number
  madeAt: number
  /** It took one of the month's free quota. */
  free: boolean
  audit: 'open' | 'passed' | 'refused'
  roundId?: number
}

export interface Round {
  roundId: number
  itemId: number
  mmId?: number
  proposerRole: 1 | 2
  quoteAmt: number
  reason: string
  roundStatus: 1 | 2 | 3
  version: number
  madeAt: number
}

export interface Price {
  serviceFee: number
  /** For one use of a package. */
  discount: number
}

interface Snapshot extends Price {
  snapshotId: number
  memberId: number
  itemId: number
  mmId: number
  validUntil: number
}

interface Meeting {
  arrangement: Ly.Arrangement
  appointId: number
  checkinCode: string
  rescheduleCnt: number
  /** When each member confirmed. */
  attended: Record<number, string>
}

export interface Deal extends Price {
  orderId: number
  orderNo: string
  itemId: number
  /** Who ordered and pays: side A. */
  memberId: number
  peerId: number
  mmId: number
  orderStatus: number
  madeAt: number
  payUntil: number
  paySn: string
  payTime?: string
  /** The package order whose use gave the discount. */
  moId?: number
  meeting?: Meeting
  disputeUntil?: number
  /** With the part of the service fee that was not refunded. */
  settled?: { settleTime: string; settleNo: string; fee: number }
  disputes: (Ly.LyDispute & Ly.Complaint & { open: boolean })[]
  refunds: Ly.RefundRecord[]
  reviews: (Ly.NewReview & { reviewId: number; memberId: number })[]
}

/** 1 a member's, 2 a matchmaker's. */
export type Scope = 1 | 2

export interface PackageOrder {
  moId: number
  moNo: string
  memberId: number
  packageId: number
  madeAt: number
  paidAt?: number
  /** From payment on. */
  rights?: { beginAt: number; endAt: number; timesRemain: number; paused?: boolean }
  refund?: { refundNo: string; refundStatus: 1 | 3 | 4; refundAmt: number }
}

export interface Matchmaker {
  mmId: number
  qualStatus: number
  reason: string
  practice: Partial<Practice>
  letter?: QualificationFile
  signed: number[]
  depositPaid: boolean
  /** Free demands in a month. */
  quota: number
}

declare module '../../../world' {
  interface World {
    lyPairs: Pair[]
    lyQuotes: Quote[]
    lyRounds: Round[]
    lySnapshots: Snapshot[]
    /** Newest first, like the next two. */
    lyOrders: Deal[]
    lyPackageOrders: PackageOrder[]
    lyLedger: (RightsLogEntry & { memberId: number })[]
    lyMatchmakers: Matchmaker[]
    /** The first success of each request id. */
    lyRequests: Record<string, unknown>
  }
}
