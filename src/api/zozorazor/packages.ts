import type { Amount, Id } from '@/utils/types'

export interface MemberPackage {
  packageId: number
  packageName: string
  salePrice: Amount
  originalPrice?: Amount
  discountDesc?: string
  periodDays?: number
  timesTotal?: number
  stackRuleDesc?: string
  rightsList?: string[]
  coolDays?: number
  configVersion?: number
  tags?: string
  /** 0: no longer offered. */
  shelfStatus?: number
  /** Only for matchmakers' packages: 1 allows more orders, 2 shows the matchmaker more prominently. */
  packageType?: number
  autoRenew?: number
}

export type Purchase = { packageId: number; payMode: 1; idempotentKey: string }
export type OfOrder = { moNo: string }
export type RefundWish = { moId: Id; reason: string }

export interface MemberOrder {
  moId: number
  moNo: string
  packageName: string
  payAmt: Amount
  /** 1 unpaid, 2 paid, 3 refunded. */
  orderStatus: number
  orderStatusDesc: string
  createTime: string
  /** 1 applied for, 2 in progress, 3 refunded. */
  refundStatus?: number
  refundNo?: string
}

export interface PackageRefund {
  refundStatus?: number
  refundNo?: string
  refundTypeDesc?: string
  refundAmt?: Amount
  calcFormula?: string
}

export interface RightsLogEntry {
  logId: number
  rightsCodeDesc: string
  actionTypeDesc: string
  bizNo?: string
  /** -1 a decrease, otherwise an increase. */
  direction?: number
  qty?: number
  createTime: string
}
