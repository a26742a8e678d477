import type { Amount, Id } from '@/utils/types'

export interface Guide {
  seq?: number
  title?: string
  desc?: string
  minutes?: number
  actionPath?: string
}

export interface Identity {
  /** 0 not submitted, 1 in audit, 2 approved, 3 or 4 rejected, 5 must be completed (退回补件). */
  profileStatus?: number
  profileStatusDesc?: string
  rejectReason?: string
  realnameEnabled?: boolean
  /** 1: verified. */
  verifyStatus?: number
  verifyStatusDesc?: string
  realNameMask?: string
  nickname?: string
  genderDesc?: string
  age?: number
  regionName?: string
  memberFlag?: boolean
  memberName?: string
}

export interface Membership {
  packageName: string
  rightsStatusDesc: string
  endTime: string
  remainDays?: number
  progressPercent?: number
  items?: { name: string; remainText: string; enabled?: boolean }[]
  tip?: string
}

export interface OrderInFlight {
  orderId: Id
  tone?: string
  statusDesc: string
  title: string
  desc: string
  actionText: string
  actionPath?: string
}

/** Data of the workbench page. `ALIASES` in features/matchmaking/workbench/rules.ts maps its paths to routes. */
export interface Workbench {
  identity?: Identity
  progress?: { completeness?: number; summary?: string; supplementRequired?: number; supplementReason?: string }
  guides?: Guide[]
  todos?: { bizType: number; title: string; subTitle?: string; count?: number; actionPath?: string }[]
  todoTotal?: number
  orders?: OrderInFlight[]
  orderInFlightCount?: number
  member?: Membership | null
  entries?: { code: string; name: string; icon?: string; path?: string; badge?: number }[]
}

export type Category = 'match' | 'order' | 'system'

export interface Message {
  notifyId: Id
  category: string
  title?: string
  content: string
  createTime: string
  /** 0 unread, 1 read. */
  readStatus: number
  /** Route of the app, with its query. */
  actionPath?: string
}

export type Unread = Record<Category | 'all', number>

/** Profile field that is not filled in yet. "realnameVerify" stands for the real-name check. */
export interface MissingField {
  fieldCode: string
  fieldName: string
  requiredFlag?: number
  tips?: string
  sectionDesc?: string
}

export interface Registration {
  mobile: string
  smsCode: string
  nickname: string
  gender: number
  birthYear: number
  regionCode: string
  inviteCode: string
}

/** Response to a registration or an activation. */
export interface LyUser {
  token?: string
  inheritPending?: number
  nextPath?: string
  /** 0 not verified, 1 in review, 2 verified, 3 failed. Other records have other codes for this field. */
  verifyStatus?: number
  mobile?: string
}

export interface Adoption {
  fieldCode: string
  /** 1: copy the value from the member's data in the mall. 2: do not copy it. */
  adoptFlag: number
}

export interface CarriedField extends Adoption {
  fieldName: string
  sourceValue?: string
  selectable?: boolean
  sensitiveFlag?: number
}

export type AgreementVersions = Partial<Record<'lyService' | 'single', string>>

export interface InheritPreview {
  alreadyRegistered?: boolean
  fields?: CarriedField[]
  agreementVersions?: AgreementVersions
  conversion?: { enabled?: boolean; description?: string }
  memberGradeName?: string
}

export interface LyProgress {
  completeness?: number
  requiredTotal?: number
  requiredMissing?: number
  todoList?: MissingField[]
  realnameEnabled?: boolean
  /** 1: verified. */
  verifyStatus?: number
  /** 0 not submitted, 1 in audit, 2 approved, 3 or 4 rejected, 5 must be completed (退回补件). */
  profileStatus?: number
  profileStatusDesc?: string
  supplementRequired?: number
  supplementReason?: string
  rejectReason?: string
}

export interface BasicFields {
  avatar: string
  gender: number
  /** Full name, although "mask" suggests a masked one. */
  realNameMask: string
  idcardNo: string
  idcardFrontUrl: string
  idcardBackUrl: string
  height: number
  weight: number
  bodyType: number
  education: number
  job: string
  singlePromise: number
  age: number | null
}

export interface OptionalFields {
  hobby: string
  selfIntro: string
  incomeRange: number
  houseStatus: number
  carStatus: number
  maritalStatus: number
  hasChild: number
}

export type ProfileFields = Partial<BasicFields & OptionalFields>

export interface LyProfile extends ProfileFields {
  userId?: Id
  profileStatus?: number
  supplementRequired?: number
  avatarUrl?: string
  idcardMask?: string
  mateReqSaved?: boolean
}

export interface StoredCondition {
  fieldCode: string
  fieldName?: string
  fieldValue?: string | number | null
  /** 1: a match must meet the condition. 2: meeting it adds points. */
  weightType?: number
  weightValue?: number
}

export interface MateRequirements {
  ageMin: number | null
  ageMax: number | null
  regionCodes: string
  items: StoredCondition[]
}

export type LyPrivacy = Record<'albumVisible' | 'incomeVisible' | 'addressVisible', number>

export interface Consent {
  consentType: number
  consentTypeDesc: string
  /** 1 given, 3 withdrawn. */
  consentResult: number
  consentResultDesc: string
  agreementCode?: string
  agreementVersion: string
  consentAt?: string
  withdrawAt?: string
  /** An object, or a JSON string of the object. */
  scope?: string | { fields?: string[]; purpose?: string }
}

export interface Entrust {
  name: string
  version: string
  signed: boolean
}

export interface MatchItem {
  itemId: Id
  rankNo?: number
  nickname?: string
  avatarUrl?: string
  age?: number
  regionName?: string
  educationDesc?: string
  job?: string
  totalScore: number
  highlight?: string
  /** 1: waiting for the member's decision. */
  matchStatus: number
  matchStatusDesc?: string
  canDecide?: number
  remainHours?: number
  scoreDetails?: ScoreDetail[]
}

export interface ScoreDetail {
  dimCode: string
  dimName: string
  /** Maximum number of points for this criterion. */
  weight?: number
  weightedScore?: number
  isMust?: number
  explainText?: string
}

export interface Weekly {
  batchNo?: string
  totalCount?: number
  decidedCount?: number
  agreeCount?: number
  expireTime?: string
  items?: MatchItem[]
}

export interface LyOrderRow {
  orderId: number
  orderNo: string
  itemId: Id
  /** 2 unpaid, 3 to 6 in service (6: both confirmed the meeting), 7 disputed, 8 completed. */
  orderStatus: number
  orderStatusDesc: string
  createTime: string
  mmName?: string
  serviceFee: Amount
  payableAmt: Amount
}

export interface RightsRecord {
  rightsId: number
  packageId: number
  packageName: string
  /** Members: 1 pending, 2 active, 3 used up, 4 expired, 5 refunding, 6 refunded, 7 paused. Matchmakers: 1 active. */
  rightsStatus: number
  rightsStatusDesc: string
  expireSoon?: number
  remainDays?: number
  timesTotal?: number
  timesRemain?: number
  quotaTotal?: number
  quotaRemain?: number
  beginTime?: string
  endTime?: string
}
