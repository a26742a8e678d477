/*
 * Describes what a matchmaker sees and sends: the overview of the work, the pool of demands, the
 * qualification and the quotes. `Practice` and `Offer` are complete forms for sending, and
 * `Qualification` and `QuoteContext` reuse their fields as optional ones for reading. A field
 * added to a form therefore also appears in the matching answer type.
 */
import type { Amount, Id } from '@/utils/types'
import type { LyOrder } from './deals'

export interface Overview {
  mmName?: string
  qualStatus?: number
  qualStatusDesc?: string
  /** In tenths of a point: 47 means 4.7. */
  avgScore?: number
  quoteRemain?: number
  orderQuota?: number
  servingOrderCount?: number
  waitMeetCount?: number
  waitSettleCount?: number
  auditTodoCount?: number
  monthIncome?: Amount
  pendingIncome?: Amount
  demandPoolCount?: number
  recentOrders?: Pick<LyOrder, 'orderId' | 'orderNo' | 'counterpartName' | 'orderStatusDesc' | 'payableAmt'>[]
}

export interface DemandPoolItem {
  itemId: number
  nickname?: string
  realnameFlag?: boolean
  memberFlag?: boolean
  age?: number
  height?: number
  educationDesc?: string
  occupation?: string
  regionDesc?: string
  distanceKm?: number
  completeness?: number
  budgetMin?: Amount
  budgetMax?: Amount
  acceptedByMe?: boolean
}

/**
 * Every key has to be sent; a value that is not known is null where the type allows it, not left
 * out.
 */
export interface Practice {
  realName: string
  mobile: string
  serviceYears: number | null
  serviceTownCode: string
  /** JSON list of village names. */
  serviceVillageJson: string | null
  serviceScopeDesc: string
  goodAtCrowd: string
  feeMin: number | null
  feeMax: number | null
}

export interface QualificationFile {
  qualId: Id
  /** 2: recommendation letter of the village committee. */
  qualType: number
  qualTypeDesc: string
  fileKey?: string
  /** 1: copied from the platform's own data. */
  sourceType?: number
  auditStatus?: number
  auditStatusDesc?: string
}

export interface Pledge {
  promiseId?: Id
  promiseType: number
  promiseTypeDesc: string
  versionNo?: string
  content?: string
  isRequired?: number
  signed?: number
}

/**
 * Leaves out `mobile` and `serviceVillageJson`, because the answer has `mobileMask` and
 * `serviceVillageDesc` in their place. A form filled from this record cannot take those two over
 * unchanged.
 */
export interface Qualification extends Partial<Omit<Practice, 'mobile' | 'serviceVillageJson'>> {
  /** 0 not submitted, 1 in audit, 2 passed, 3 refused. */
  qualStatus?: number
  qualStatusDesc?: string
  realNameMask?: string
  mobileMask?: string
  verifyStatus?: number
  faceVerified?: boolean
  storeName?: string
  /** Names of the villages. May end with how many there are, such as "（3）". */
  serviceVillageDesc?: string
  qualifications?: QualificationFile[]
  promises?: Pledge[]
  depositPaid?: boolean
  depositAmount?: Amount
  todoList?: string[]
  canTakeOrder?: boolean
}

export interface Offer {
  quoteAmt: number
  serviceDays: number
  serviceItems: string[]
  remark: string
}

/**
 * The fields of `Offer` are optional here, so a form has to supply defaults before it can send
 * them as a complete `Offer`.
 */
export interface QuoteContext extends Partial<Offer> {
  userName?: string
  userAge?: number
  candidateName?: string
  candidateAge?: number
  matchScore?: number
  /**
   * May be null as well as missing, so test for both before calculating with it.
   */
  suggestMin?: Amount | null
  suggestMax?: Amount | null
  historyAvgAmt?: Amount
  quotaRemain?: number
  quoted?: boolean
  /** 1 waiting for the member, 2 accepted, 3 ended. */
  quoteStatus?: number
  quoteTime?: string
}
