import type { RefuseReason } from '@/api/seller/seller/apply'
import type { ProfileChange } from '@/api/seller/seller/store'

/** Latest change of a shop's profile. Earlier ones are not kept. */
interface ChangeAudit {
  storeId: number
  sent: ProfileChange
  /** 1 waiting, 2 approved but shown without a result, 3 refused, 4 approved. */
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
  /** Term that was paid for. */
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
    /** Whether a shop receives a message (1) or not (0), by shop and message template. A missing entry means 1. */
    shopSwitches: Record<number, Record<string, 0 | 1>>
  }
}
