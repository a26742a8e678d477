import type { Job, JobNotification, JobReview, JobVerification } from '@/api/workcore/records'

export type Verification = JobVerification & { memberId: number; roleType: number; status: number }

/** Where the payment of a job is now, in cents. The four amounts add up to the payment. */
interface Escrow {
  held: number
  paidOut: number
  repaid: number
  fees: number
}

export interface KeptJob extends Job {
  jobId: string
  employerId: number
  status: number
  paymentStatus: number
  headcount: number
  /** Number of filled places. Includes places whose order was cancelled: they are refunded, and not filled again. */
  hiredCount: number
  workStartDate: string
  workEndDate: string
  payTime?: string
  refundDue?: number
  /** Request id of the last save. */
  savedUnder?: string
  escrow: Escrow
}

export interface Application {
  applicationId: string
  jobId: string
  employeeId: number
  status: number
  applyTime: string
  handleTime?: string
  handleRemark?: string
}

export type Side = 'employee' | 'employer'

export interface Order {
  orderId: string
  orderNo: string
  jobId: string
  applicationId: string
  employeeId: number
  employerId: number
  status: number
  laborAmount: number
  serviceFee: number
  payableAmount: number
  hireTime: string
  plannedStartTime: string
  plannedEndTime: string
  onDutyTime?: string
  employeeCompleteTime?: string
  employerCompleteTime?: string
  settlementDue?: number
  cancelTime?: string
  cancelReason?: string
  reviews: Partial<Record<Side, JobReview>>
}

declare module '../../world' {
  interface World {
    wcVerifications: Verification[]
    /** New rows are added in front, also in the next two collections. */
    wcJobs: KeptJob[]
    wcApplications: Application[]
    wcOrders: Order[]
    /** Newest first. */
    wcNotices: (JobNotification & { memberId: number; createTime: string })[]
    /** First response by member, operation and request id. */
    wcAnswers: Record<string, unknown>
  }
}
