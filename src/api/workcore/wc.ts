/*
 * Offers the backend's job endpoints as typed functions, from public lists and role checks to
 * postings, applications, orders and notices. The builders from `@/api/call` take a path, and the
 * type arguments after it fix what is sent and what comes back. `judged` wraps each resulting
 * call, so an answer passes through a judge before the caller sees it and `state` decides on
 * success. Only `reshelfJob` uses a different judge. No state is kept between calls.
 */
import { get, post, postJson } from '@/api/call'
import type { Answer, Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type {
  Dictionaries,
  Job,
  JobApplication,
  JobBody,
  JobDetail,
  JobNotification,
  JobOrder,
  JobOrderDetail,
  JobReview,
  JobRole,
  JobsHome,
  JobVerification,
  JobWallet,
  Named,
  PlaceNames,
  VerifyBody,
} from './records'

/** In the jobs zone only `state` 200 means success. Removes a `code` of 200, which `isOk` would accept. */
const byState = (answer: Answer) => (answer?.code === 200 ? { ...answer, code: undefined } : answer)
/** For a job that is published again (重新上架): its response may have a `code` instead of a `state`. */
const byStateOrCode = (answer: Answer) => byState({ ...answer, state: answer?.state ?? answer?.code })

/* @__NO_SIDE_EFFECTS__ */
function judged<Call extends (sent: never) => Promise<Answer>>(call: Call, judge = byState) {
  // The judge runs only when the call fulfils; a rejection passes through untouched. With
  // `byState`, `{ code: 200, state: 500 }` loses its `code`, while `{ code: 500 }` stays as it is.
  // The parameter type `never` lets calls with any kind of payload match, and the cast restores
  // the exact type of `call`. Just one argument is forwarded.
  return ((sent: never) => call(sent).then(judge)) as Call
}

type OfJob = { jobId: Id }
type OfOrder = { orderId: Id }
type OfApplication = { applicationId: Id }
type Reason = { reason: string }
/**
 * The type only demands an id; the caller has to supply it.
 */
type Once = { requestId: string }
/**
 * Has no page number, so the caller can only choose how many rows to ask for.
 */
type FirstPage = { pageSize: number; status?: number }

export const home = judged(get('v3/workcore/wc/api/public/home')<{ town?: string; village?: string }, JobsHome>)
export const jobDetail = judged(
  get('v3/workcore/wc/api/public/job/detail')<{ jobId?: Id; shareCode?: string }, JobDetail>,
)
export const dictionaries = judged(get('v3/workcore/wc/api/public/dictionaries')<void, Dictionaries>)
export const regions = judged(
  get('v3/workcore/wc/api/public/regions')<{ level: keyof PlaceNames; parentCode: string }, Named[]>,
)
/**
 * The answer is keyed `provinceCode`, `cityCode`, `districtCode` and `townCode`. Any of them may
 * be missing, so check each level before using it.
 */
export const regionResolve = judged(
  get('v3/workcore/wc/api/public/regions/resolve')<PlaceNames, Partial<Record<`${keyof PlaceNames}Code`, string>>>,
)

export const roles = judged(get('v3/workcore/wc/api/member/roles')<void, JobRole[]>)
export const verifyDetail = judged(
  get('v3/workcore/wc/api/member/verify/detail')<{ roleType: number }, JobVerification>,
)
export const verifySave = judged(postJson('v3/workcore/wc/api/member/verify/save')<VerifyBody>)
export const verifySubmit = judged(postJson('v3/workcore/wc/api/member/verify/submit')<VerifyBody>)
export const verifyWithdraw = judged(post('v3/workcore/wc/api/member/verify/withdraw')<{ verifyId?: Id }>)

/**
 * Built once and wrapped twice below: `saveJob` and `reshelfJob` send the same request and differ
 * only in how the answer is judged.
 */
const save = postJson('v3/workcore/wc/api/job/save')<JobBody, Job>
export const saveJob = judged(save)
/**
 * An answer `{ code: 200 }` first gets `state` 200 and then loses its `code`, so it counts as a
 * success. An existing `state` takes precedence over `code`.
 */
export const reshelfJob = judged(save, byStateOrCode)
export const myJobs = judged(get('v3/workcore/wc/api/job/mine')<FirstPage & { startDate?: string }, Listing<Job>>)
export const publishJob = judged(postJson('v3/workcore/wc/api/job/publish')<JobBody, Job>)
export const payInfo = judged(get('v3/workcore/wc/api/job/pay/info')<OfJob, Job>)
export const payWallet = judged(get('v3/workcore/wc/api/job/pay/wallet')<OfJob, JobWallet>)
/**
 * The job's fields may arrive at the top level or under `job`, so a reader has to allow for both.
 */
export const payByBalance = judged(
  post('v3/workcore/wc/api/job/pay/balance')<OfJob & { payPwd: string }, Job & { job?: Job }>,
)
export const offShelf = judged(post('v3/workcore/wc/api/job/off-shelf')<OfJob & Reason>)
export const onShelf = judged(post('v3/workcore/wc/api/job/on-shelf')<OfJob>)
export const refundOffShelf = judged(post('v3/workcore/wc/api/job/off-shelf/refund')<OfJob & Reason>)

/**
 * Answers with the `applicationId` that `cancelApplication` needs later.
 */
export const apply = judged(postJson('v3/workcore/wc/api/job/apply')<OfJob & Once, OfApplication>)
export const cancelApplication = judged(post('v3/workcore/wc/api/job/application/cancel')<OfApplication & Reason>)
export const myApplications = judged(get('v3/workcore/wc/api/job/application/mine')<FirstPage, Listing<JobApplication>>)
export const employerApplications = judged(get('v3/workcore/wc/api/employer/applications')<OfJob, JobApplication[]>)
export const hire = judged(post('v3/workcore/wc/api/employer/applications/hire')<OfApplication & Once>)
export const reject = judged(post('v3/workcore/wc/api/employer/applications/reject')<OfApplication & Reason>)

export const myOrders = judged(
  get('v3/workcore/wc/api/order/mine')<FirstPage & { statuses?: string }, Listing<JobOrder>>,
)
export const orderDetail = judged(get('v3/workcore/wc/api/order/detail')<OfOrder, JobOrderDetail>)
export const employeeComplete = judged(post('v3/workcore/wc/api/order/employee/complete')<OfOrder>)
export const employerComplete = judged(post('v3/workcore/wc/api/order/employer/complete')<OfOrder>)

/**
 * A constant so that its literal type can be named in the cast below, which keeps the address
 * typed as the plain path although a query is attached. The call is built anew for each order
 * because the address contains the id, and the encoding keeps characters such as "&" in an id from
 * changing the query.
 */
const CANCEL = 'v3/workcore/wc/api/order/cancel'
/** Sends `orderId` in the query string and in the body, because the backend expects both. */
export const cancelOrder = judged((sent: OfOrder & Reason & Once) =>
  postJson(`${CANCEL}?orderId=${encodeURIComponent(sent.orderId)}` as typeof CANCEL)(sent),
)
/**
 * `anonymous` accepts only 0, and `tags` is a single string rather than a list.
 */
export const review = judged(
  postJson('v3/workcore/wc/api/order/review')<
    OfOrder & Once & { rating: number; tags: string; content: string; anonymous: 0 },
    JobReview
  >,
)

export const notifications = judged(get('v3/workcore/wc/api/notification/list')<{ size: number }, JobNotification[]>)
export const readNotification = judged(post('v3/workcore/wc/api/notification/read')<{ id: Id }>)
export const readAllNotifications = judged(post('v3/workcore/wc/api/notification/read-all')<void>)
