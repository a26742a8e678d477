import type { RefuseReason } from '@/api/seller/seller/apply'
import type { ProfileChange } from '@/api/seller/seller/store'

/** A shop has one at most: its last. */
interface ChangeAudit {
  storeId: number
  sent: ProfileChange
  /** 1 waiting, 2 decided without a verdict, 3 refused, 4 passed. */
  applyStep: 1 | 2 | 3 | 4
  submitTime: string
  auditTime: string
  auditInfo: string
  refuseReasonList: RefuseReason[]
  visited: boolean
}

export interface Renewal {
  renewId: number
  storeId: number
  gradeId: number
  duration: number
  /** The term that it bought. */
  paid?: { from: string; to: string }
}

export interface ShopCode {
  qrCodeId: number
  storeId: number
  codeName: string
  createTime: string
}

declare module '../../../world' {
  interface World {
    profileChanges: ChangeAudit[]
    /** Newest first. */
    renewals: Renewal[]
    /** Newest first. */
    shopCodes: ShopCode[]
    /** By shop and message template; what is missing is on. */
    shopSwitches: Record<number, Record<string, 0 | 1>>
  }
}
