import type { RefuseReason, StoreApply } from '@/api/seller/seller/apply'
import type { CateApply } from '@/api/seller/seller/bindCate'
import type { Category } from '../../catalogue/records'

/** A member has one at most. */
export interface StoreApplication {
  applyId: number
  memberId: number
  sent: StoreApply
  /** 1 submitted, 2 approved with the fee due, 3 refused, 4 settled. */
  applyStep: 1 | 2 | 3 | 4
  refuseReasonList: RefuseReason[]
  paySn: string
}

/** What the platform holds about a shop beyond what buyers see. Read it with `profileOf`. */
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
    /** A shop may apply for these, but buyers do not see them. */
    plannedCategories: Category[]
  }
}
