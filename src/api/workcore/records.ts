/*
 * Describes the data exchanged with the backend about jobs, from role checks and postings to
 * applications, orders, reviews and notices. It holds only types, so nothing here checks an answer
 * at run time. Three small helpers turn lists of names into optional fields, and the larger
 * records are assembled from them. `Job` is the central record: `JobBody`, `JobApplication` and
 * `JobOrder` take fields from it, so changing the type of such a field there changes it in them as
 * well.
 */
import type { Amount, Id } from '@/utils/types'

/** Times of day as "HH:mm". */
export interface Period {
  start: string
  end: string
}

export interface Named {
  code: string
  name: string
}

/**
 * The keys do double duty in wc.ts: they are the values of `level` for `regions`, and with `Code`
 * appended they name the fields that `regionResolve` answers with, as `city` gives `cityCode`. A
 * new level here changes those calls too.
 */
export type PlaceNames = Record<'province' | 'city' | 'district' | 'town', string>

export interface Dictionaries {
  categories?: (Named & { jobs?: Named[] })[]
  units?: (Named & { valueType?: string })[]
  serviceRate?: number
  paymentFeeRate?: number
  maxEmployeeJobs?: number
  verifyWithdrawMinutes?: number
}

export interface JobRole {
  /** 1 worker, 2 individual employer, 3 enterprise employer. */
  roleType: number
  roleName?: string
  verified?: boolean
  /** Same codes as `status` of `JobVerification`. */
  verifyStatus?: number
  submitTime?: string
  rejectReason?: string
}

/**
 * `Texts<'jobNo' | 'jobName'>` gives `{ jobNo?: string; jobName?: string }`. Interfaces can extend
 * the result because the names are literals known at compile time.
 */
type Texts<Name extends string> = Partial<Record<Name, string>>
type Numbers<Name extends string> = Partial<Record<Name, number>>
type Amounts<Name extends string> = Partial<Record<Name, Amount>>

/**
 * One set of optional fields serves workers and both kinds of employer, so the compiler cannot
 * tell which of them a given role has to fill in.
 */
interface VerifyFields
  extends
    Partial<PlaceNames>,
    Texts<'realName' | 'idCardNo' | 'mobile' | 'workExperience' | 'healthCertExpireTime' | 'serviceRange' | 'address'>,
    Texts<'settleBankCard' | 'enterpriseName' | 'creditCode' | 'legalPerson' | 'legalPersonMobile'>,
    Texts<'contactName' | 'contactMobile' | 'bankAccount'>,
    Texts<'materialJson' | 'jobCodes' | 'availableWeekdays' | 'availablePeriods'>,
    Numbers<'age' | 'gender' | 'heightCm' | 'weightKg'>,
    Amounts<'expectedPriceMin' | 'expectedPriceMax'> {}

export interface JobVerification
  extends VerifyFields, Texts<'rejectReason' | 'withdrawDeadline' | 'submitTime' | 'auditBy' | 'auditTime'> {
  verifyId?: Id
  /** 0 not submitted, 1 under review, 2 verified, 3 rejected, 4 withdrawn. */
  status?: number
  /**
   * A number here but a boolean in `VerifyBody`, so a stored verification has to be converted
   * before it is sent back.
   */
  agreementAgreed?: number
}

/**
 * The compiler demands only `roleType` and `agreementAgreed`; a half-filled form is a valid value,
 * which suits saving as well as submitting.
 */
export type VerifyBody = VerifyFields & { roleType: number; agreementAgreed: boolean }

export interface Job
  extends
    Partial<PlaceNames>,
    Texts<'jobNo' | 'jobName' | 'jobCode' | 'priceUnit' | 'paymentType' | 'settlementMethod' | 'shareCode'>,
    Texts<'workStartDate' | 'workEndDate' | 'workPeriodsJson' | 'restPeriods' | 'shiftStart' | 'shiftEnd'>,
    Texts<'village' | 'address' | 'employerName' | 'distance' | 'requirement' | 'description'>,
    Texts<'createTime' | 'publishTime' | 'payDeadline' | 'offShelfTime' | 'offShelfReason'>,
    Numbers<'workType' | 'urgent' | 'workDays' | 'headcount' | 'hiredCount' | 'hiredApplicationCount' | 'appliedCount'>,
    Numbers<'serviceRate' | 'paymentRate' | 'employerRating' | 'rating' | 'distanceKm'>,
    Amounts<
      'unitPrice' | 'quantity' | 'laborAmount' | 'serviceFee' | 'payableAmount' | 'paymentFee' | 'actualPayAmount'
    > {
  jobId?: Id
  employerId?: Id
  /** 0 draft, 1 unpaid, 2 recruiting, 3 full, 4 taken offline (已下架), 5 closed, 6 expired. */
  status?: number
  /** 0 unpaid, 1 paid, 2 being refunded, 3 refunded. */
  paymentStatus?: number | string
  workPeriods?: Period[]
}

/**
 * The four fields are omitted before three of them are declared anew, because an intersection
 * would combine both declarations: `string` with `string | null` leaves `string`, and null would
 * be refused. Both dates must be present, with null for no date, and `restPeriods` is a list here
 * although `Job` has it as a string.
 */
export type JobBody = Omit<Job, 'village' | 'restPeriods' | 'workStartDate' | 'workEndDate'> & {
  requestId: string
  restPeriods: Period[]
  workStartDate: string | null
  workEndDate: string | null
}

export interface JobDetail extends Texts<'employerName' | 'employerVerifyLabel' | 'feeDescription'> {
  job?: Job
  myApplicationStatus?: number
  myApplicationId?: Id
  isEmployer?: boolean
  canApply?: boolean
}

export interface JobsHome extends Numbers<
  'unreadNoticeCount' | 'pendingEmployerConfirmCount' | 'employerOnDutyCount' | 'employerPendingOnDutyCount'
> {
  loggedIn?: boolean
  memberId?: Id
  roles?: JobRole[]
  jobs?: Job[]
}

export interface JobWallet extends Amounts<'needPay' | 'balanceAvailable'> {
  payPwdSet?: boolean
}

/**
 * `Pick` keeps the optional marks of `Job`, so even `jobId` and `jobName` may be undefined here;
 * only `applicationId` and `status` are required.
 */
export interface JobApplication
  extends
    Pick<
      Job,
      'jobId' | 'jobNo' | 'jobName' | 'employerName' | 'unitPrice' | 'priceUnit' | 'laborAmount' | 'workStartDate'
    >,
    Texts<'applyTime' | 'handleTime' | 'handleRemark' | 'employeeName' | 'employeeVerifyLabel' | 'jobCodes'> {
  applicationId: Id
  /** 1 waiting, 2 rejected, 3 hired, 4 cancelled. */
  status: number
  employeeId?: Id
}

export interface JobOrder
  extends
    Pick<
      Job,
      'jobId' | 'jobName' | 'employerId' | 'employerName' | 'unitPrice' | 'priceUnit' | 'town' | 'village' | 'address'
    >,
    Pick<Job, 'workStartDate' | 'workEndDate' | 'shiftStart' | 'shiftEnd'>,
    Texts<'orderNo' | 'employeeName' | 'plannedStartTime' | 'onDutyTime' | 'cancelTime' | 'cancelReason'>,
    Texts<'employeeCompleteTime' | 'employerCompleteTime'>,
    Amounts<'laborAmount' | 'serviceFee' | 'payableAmount' | 'employeeAmount' | 'refundAmount'> {
  orderId: Id
  /** 1 before work, 2 at work, 3 to be confirmed, 4 to be paid out (待结算), 5 completed, 6 cancelled. */
  status: number
  applicationId?: Id
  refundStatus?: number
}

export interface JobReview extends Texts<'tags' | 'content' | 'createTime'> {
  reviewId?: Id
  rating?: number
}

export type OrderAction = 'CANCEL' | 'CONFIRM_COMPLETE' | 'REVIEW' | 'CONTACT_SERVICE'

export interface JobOrderDetail
  extends
    Texts<'statusText' | 'employerName' | 'employeeName' | 'payChannel' | 'payTime' | 'applyTime' | 'hireTime'>,
    Numbers<'peerRating' | 'peerFinishedCount'> {
  order?: JobOrder
  job?: Job
  /**
   * Has its own `status`, separate from that of the order.
   */
  settlement?: { settlementId?: Id; settlementNo?: string; status?: number; employeeAmount?: Amount }
  /** 1: the member is the worker; otherwise the employer. */
  currentRole?: number
  actions?: OrderAction[]
  peerReview?: JobReview
  myReview?: JobReview
}

export interface JobNotification extends Texts<
  'title' | 'content' | 'createTime' | 'eventCode' | 'bizType' | 'actionPath'
> {
  id: Id
  isRead?: number
}
