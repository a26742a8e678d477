import type { RefuseReason, StoreApply } from '@/api/seller/seller/apply'
import type { CateApply } from '@/api/seller/seller/bindCate'
import type { Category } from '../../catalogue/records'

/** Application to open a shop (入驻). A member has at most one. */
export interface StoreApplication {
  applyId: number
  memberId: number
  sent: StoreApply
  /** 1 submitted, 2 approved with the fee due, 3 refused, 4 shop opened. */
  applyStep: 1 | 2 | 3 | 4
  refuseReasonList: RefuseReason[]
  paySn: string
}

/** Data of a shop that buyers do not see. Read it with `profileOf`. */
export interface StoreProfile extends StoreApply {
  storeId: number
}

export interface CateApplication extends CateApply {
  bindMark: string
  storeId: number
  /** 1 waiting, 2 passed, 3 refused. */
  state: 1 | 2 | 3
  createTime: string
  auditTime: string
  refuseReason: string
}

declare module '../../../world' {
  interface World {
    storeApplications: StoreApplication[]
    storeProfiles: StoreProfile[]
    /** Newest first. */
    cateApplications: CateApplication[]
    /** Categories that shops can apply for, but that buyers do not see yet. */
    plannedCategories: Category[]
  }
}
