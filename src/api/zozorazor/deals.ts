import type { Amount, Id } from '@/utils/types'
import type { LyOrderRow } from './records'

export interface BargainRound {
  /** Sent as `quoteId` when the order is created. */
  roundId: number
  roundNo: number
  /** 1 the member, 2 the matchmaker. `myRole` has the same codes. */
  proposerRole: number
  proposerRoleDesc: string
  quoteAmt: Amount
  reason?: string
  /** 2 accepted, 3 rejected, otherwise pending. */
  roundStatus: number
  roundStatusDesc: string
  outOfRange?: number
  canRespond?: number
  createTime?: string
  version?: number
  mmId?: Id
  suggestMin?: Amount
  suggestMax?: Amount
  myRole?: number
}

export type QuoteChoice = Record<'itemId' | 'mmId' | 'quoteId' | 'quoteVersion' | 'payMode', number>

export interface AmountItem {
  itemCode: string
  itemName: string
  calcFormula?: string
  /** Negative for a deduction. */
  itemAmt: Amount
}

export interface QuoteSnapshot {
  snapshotId?: Id
  expireTime?: string
  calcVersion?: string
  payableAmt?: Amount | null
  payModeDesc?: string
  amountItems?: AmountItem[]
  counterpart?: {
    avatar?: string
    nameMask?: string
    genderDesc?: string
    age?: number
    regionName?: string
    distanceKm?: number
  }
  matchmaker?: {
    nameMask?: string
    verified?: number
    qualStatusDesc?: string
    storeName?: string
    serviceYears?: number | null
    avgScore?: number
  }
}

export interface Arrangement {
  meetTime: string
  /** 1 public place, 2 store, 3 other. */
  placeType: number
  placeName: string
  placeAddr: string
  accompanyFlag: number
  accompanyName: string | null
  accompanyMobile: string | null
}

export interface Appointment extends Partial<Arrangement> {
  appointId?: Id
  placeTypeDesc?: string
  appointStatusDesc?: string
  /** 1: side A has confirmed its attendance. `confirmB`: side B. The backend decides who is side A. */
  confirmA?: number
  confirmB?: number
  rescheduleCnt?: number
  selfNameMask?: string
  peerNameMask?: string
  selfConfirmed?: number
  peerConfirmed?: number
  bothConfirmed?: number
  selfConfirmTime?: string
  peerConfirmTime?: string
}

export interface Attendance {
  appointId: Id
  /** 1 by a tap, 2 by check-in code, 3 by position. */
  confirmType: number
  checkinCode: string
  lng: number | null
  lat: number | null
  feedback: string
  idempotentKey: string
}

export interface LyOrder extends LyOrderRow {
  payTime?: string
  payModeDesc?: string
  mmId: Id
  peerId: Id
  counterpartName?: string
  paidAmt?: Amount
  refundAmt?: Amount
  /** 0.1 and 10 both mean 10%. */
  commissionRate?: number
  commissionAmt?: Amount
  depositFee?: Amount
  amountItems?: AmountItem[]
  bargainRounds?: BargainRound[]
  appointment?: Appointment
  disputeDeadline?: string
  settleTime?: string
  settleNo?: string
  settleMethodDesc?: string
  canPay?: number
  canRefund?: number
  canDispute?: number
  canReview?: number
}

export interface Paying {
  /** 1 WeChat, 2 Alipay, 4 balance. */
  payChannel: number
  idempotentKey: string
  payPwd?: string
  returnUrl?: string
}

export interface LyPayAnswer {
  paid?: number
  payNo?: string
  payAmt?: Amount
  redirectUrl?: string
  /** "autopost" comes with `payHtml`, "redirect" with `payUrl`, anything else with `payParams`. */
  actionType?: string
  payHtml?: string
  payUrl?: string
  payParams?: string | object
  expireTime?: string
}

export interface Opinion {
  score: number
  tags: string[]
  content: string
  anonymous: number
}

export interface NewReview extends Opinion {
  /** 1 the matchmaker, 2 the matched person. */
  targetType: number
  targetId: Id
}

export interface LyReview extends Partial<Opinion> {
  reviewId: Id
  targetType: number
  mine?: number
}

export interface Complaint {
  disputeType: number
  description: string
  evidence: string[]
}

export interface LyDispute extends Omit<Complaint, 'evidence'> {
  disputeId: Id
  disputeStatusDesc?: string
  createTime: string
}

export interface RefundPreview {
  /** Reason code for a refund. If missing, the member cannot apply for a refund. */
  refundScene?: number | null
  refundSceneDesc?: string
  refundRatio?: number | null
  refundableRemain?: Amount
  paidAmt?: Amount
  refundedAmt?: Amount
  items?: (AmountItem & { refundable?: number; truncated?: number; note?: string; refundAmt: Amount })[]
  /** Refund by the rules. `actualAmt`: the real refund, limited to the part of the payment not refunded yet. */
  applyAmt?: Amount
  actualAmt?: Amount
  commissionOffsetAmt?: Amount
  targetOrderStatusDesc?: string
}

export interface RefundRecord {
  refundId: Id
  refundNo: string
  /** 3 completed, 4 failed. */
  refundStatus: number
  refundStatusDesc: string
  refundSceneDesc: string
  actualAmt: Amount
  createTime: string
  finishTime?: string
  failReason?: string
}
