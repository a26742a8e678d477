import type * as Ly from '@/api/zozorazor/deals'
import type { Offer, Practice, QualificationFile } from '@/api/zozorazor/matchmaker'
import type { RightsLogEntry } from '@/api/zozorazor/packages'

// Fields named "…At" and "…Until" are times in milliseconds. A matchmaker's id is the member id.

/** A match (匹配项): two people recommended to each other. Both see it under the same id. */
export interface Pair {
  itemId: number
  memberIds: [number, number]
  /** Decision by member id: 1 interested, 2 unsuitable. */
  decisions: Record<number, number>
  madeAt: number
  decideUntil: number
  /** When both had agreed. Matchmakers then see the match as a demand of `askerId`, who agreed first. */
  agreedAt?: number
  askerId?: number
  /** Whether one member wants no matchmaker. Phone numbers are exchanged once the other member agrees. */
  byThemselves?: boolean
  /** Whether the two members have exchanged phone numbers. They then have no matchmaker. */
  hasNumbers?: boolean
}

export interface Quote extends Offer {
  itemId: number
  mmId: number
  madeAt: number
  /** Whether the quote was one of the month's free quotes. */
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
  /** Discount for spending one use of a package. */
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
  /** Time at which each member confirmed the arrival, by member id. */
  attended: Record<number, string>
}

export interface Deal extends Price {
  orderId: number
  orderNo: string
  itemId: number
  /** Member who ordered and pays. In the app's records, `confirmA` is this member's confirmation. */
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
  /** `fee` is the part of the service fee that was not refunded. */
  settled?: { settleTime: string; settleNo: string; fee: number }
  disputes: (Ly.LyDispute & Ly.Complaint & { open: boolean })[]
  refunds: Ly.RefundRecord[]
  reviews: (Ly.NewReview & { reviewId: number; memberId: number })[]
}

/** Users who can buy a package: 1 members, 2 matchmakers. */
export type Scope = 1 | 2

export interface PackageOrder {
  moId: number
  moNo: string
  memberId: number
  packageId: number
  madeAt: number
  paidAt?: number
  /** Missing until the package is paid. */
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
  /** Free quotes per month. */
  quota: number
}

declare module '../../../world' {
  interface World {
    lyPairs: Pair[]
    lyQuotes: Quote[]
    lyRounds: Round[]
    lySnapshots: Snapshot[]
    /** Newest first, like the next two collections. */
    lyOrders: Deal[]
    lyPackageOrders: PackageOrder[]
    lyLedger: (RightsLogEntry & { memberId: number })[]
    lyMatchmakers: Matchmaker[]
    /** First successful response by member and request id. */
    lyRequests: Record<string, unknown>
  }
}
