/*
 * Answers the `v3/workcore/wc/api` calls about jobs, applications, orders, roles and notices, by
 * mapping routes to handlers. The small helpers at the top turn a request into records of the
 * signed-in member; the handlers pass these to the rules in `areas/jobs` and shape many of the
 * answers with the view functions. Records live in `call.world` and are changed in place. `me` and
 * `viewer` run `orders.catchUp` first, so the records a handler then reads are up to date.
 * `satisfies` checks the routes against the types of the client's calls.
 */
import type * as calls from '@/api/workcore/wc'
import { placesIn, regionsBelow } from '../../areas/address/regions'
import { DICTIONARIES, once } from '../../areas/jobs/common'
import * as jobs from '../../areas/jobs/jobs'
import * as orders from '../../areas/jobs/orders'
import type { Side } from '../../areas/jobs/records'
import * as roles from '../../areas/jobs/verification'
import { applicationView, jobView, orderDetailView, orderView } from '../../areas/jobs/views'
import { checkPassword } from '../../areas/wallet/withdrawal'
import { cents, ids, paged, refuse, sameId, whole, yuan, type Answers, type Call } from '../../core'

/** Brings orders and jobs up to the current time, and returns the signed-in member's id. */
function me({ world, member }: Call) {
  // This must come before any lookup: the helpers below evaluate `me(call)` as an argument, so the
  // update is finished before they search for a job, order or application.
  orders.catchUp(world)
  return member().memberId
}

/**
 * Counterpart of `me` for public routes: it asks `guest()` instead of `member()` and returns
 * undefined when nobody is signed in, so callers must handle a missing id.
 */
function viewer({ world, guest }: Call) {
  orders.catchUp(world)
  return guest()?.memberId
}

const myJob = (call: Call) => jobs.ownJob(call.world, me(call), call.data.jobId)
const myOrder = (call: Call) => orders.partyTo(call.world, me(call), call.data.orderId)
const application = (call: Call, side: Side) =>
  orders.applicationOf(call.world, me(call), side, call.data.applicationId)
/**
 * Hands `run` to `once` together with the member, the operation name and the request's
 * `requestId`. Work that must not be repeated belongs inside `run`, not before the call.
 */
const onlyOnce = <Answer>(call: Call, operation: string, run: () => Answer) =>
  once(call.world, me(call), operation, call.data.requestId, run)
/**
 * The default value calls `me`, and so `catchUp`, only when no id is passed. The home page passes
 * the id it already has. The result holds the stored notices themselves, so setting a field on one
 * changes the world.
 */
const myNotices = (call: Call, memberId = me(call)) =>
  call.world.wcNotices.filter((notice) => notice.memberId === memberId)

function inStatus<Row extends { status: number }>({ data }: Call, rows: Row[]) {
  // `statuses` takes precedence over `status`, which counts only if the former is null or
  // undefined. `Number` is needed because `includes` compares strictly and would not match the
  // text "2" with the number 2.
  const wanted = ids(data.statuses ?? data.status).map(Number)
  // An empty list means no filter, so all rows pass. With 1 and 3 wanted, rows of status 1 or 3
  // stay and a row of status 2 is dropped.
  return rows.filter(({ status }) => !wanted.length || wanted.includes(status))
}

/**
 * Builds the handler for one side of an order. Both completion routes share it and differ only in
 * `wanted`.
 */
const completeAs = (wanted: Side) => (call: Call) => {
  const { order, side } = myOrder(call)
  // The side comes from the order and the signed-in member, not from the request. An employer who
  // calls the employee's route is therefore refused before `complete` changes anything.
  if (side !== wanted) refuse(210501, '无权代对方确认完工')
  orders.complete(call.world, order, side)
}

export default {
  'GET v3/workcore/wc/api/public/home': (call) => {
    const { world, data } = call
    const memberId = viewer(call)
    // Only jobs of status 2 are listed. A missing town or village in the request does not filter.
    // A job without a village passes for whichever village is asked: a request for village A shows
    // jobs of A and jobs with no village, but not those of B. The town must still match.
    const near = world.wcJobs.filter(
      ({ status, town, village }) =>
        status === 2 && (!data.town || town === data.town) && (!data.village || !village || village === data.village),
    )
    const cards = whole(
      call,
      near.map((job) => jobView(world, job)),
    )
    // A guest gets the same job cards but no counts, because the numbers below all depend on a
    // member id.
    if (!memberId) return { loggedIn: false, roles: [], jobs: cards }
    // Counts the orders in which the member is the employer; orders where they are the employee
    // are left out.
    const ordersIn = (status: number) =>
      world.wcOrders.filter((one) => one.employerId === memberId && one.status === status).length
    // An application does not carry the employer's id here, so the pending count looks up its job.
    // The status test comes first, which limits that lookup to applications of status 1.
    return {
      loggedIn: true,
      memberId,
      jobs: cards,
      roles: roles.rolesOf(world, memberId),
      unreadNoticeCount: myNotices(call, memberId).filter(({ isRead }) => !isRead).length,
      pendingEmployerConfirmCount: world.wcApplications.filter(
        (one) => one.status === 1 && jobs.jobOf(world, one.jobId).employerId === memberId,
      ).length,
      employerPendingOnDutyCount: ordersIn(1),
      employerOnDutyCount: ordersIn(2),
    }
  },
  'GET v3/workcore/wc/api/public/job/detail': (call) => {
    const { world, data } = call
    const memberId = viewer(call)
    // A `jobId` wins, and the share code is then ignored. The extra test of `shareCode` matters
    // when the request has neither: without it, a job lacking a code would match, as undefined
    // equals undefined.
    const job = world.wcJobs.find(({ jobId, shareCode }) =>
      data.jobId ? jobId === data.jobId : shareCode && shareCode === data.shareCode,
    )
    // When no job is found and the visitor is a guest, both sides are undefined and this is true.
    // The next line therefore has to test `!job` separately.
    const isEmployer = job?.employerId === memberId
    // A job of status 0 is visible to its employer alone. Others get the same refusal as for an
    // unknown job.
    if (!job || (!job.status && !isEmployer)) refuse(210104, '招工单不存在或已失效')
    const own = orders.applicationTo(world, job, memberId)
    const shown = jobView(world, job)
    // `whyNotApply` gives a reason or nothing, and `canApply` is true only for nothing. Guests are
    // excluded before it is called. An application status of 0 tells the page that the member has
    // not applied.
    return {
      job: shown,
      isEmployer,
      canApply: !!memberId && !orders.whyNotApply(world, job, memberId),
      myApplicationStatus: own?.status ?? 0,
      myApplicationId: own?.applicationId,
      employerName: shown.employerName,
      employerVerifyLabel: roles.verified(world, job.employerId, 3) ? '企业认证' : '个人认证',
      feeDescription: '工费由平台托管，完工确认后结算；服务费由顾户承担，不从员工工价中扣除。',
    }
  },
  'GET v3/workcore/wc/api/public/dictionaries': () => DICTIONARIES,
  'GET v3/workcore/wc/api/public/regions': (call) =>
    whole(call, regionsBelow(call.data.parentCode ?? '')).map(({ regionCode: code, regionName: name }) => ({
      code,
      name,
    })),
  'GET v3/workcore/wc/api/public/regions/resolve': ({ data }) => {
    // `join` writes missing parts as empty text, so a request with only a province and a city
    // still gives a usable string.
    const places = placesIn([data.province, data.city, data.district, data.town].join(''))
    // Codes are assigned by position, so this relies on `placesIn` returning places from the
    // province downwards. If it finds two, the district and town codes are undefined.
    const [provinceCode, cityCode, districtCode, townCode] = places.map(({ regionCode }) => regionCode)
    return { provinceCode, cityCode, districtCode, townCode }
  },

  'GET v3/workcore/wc/api/member/roles': (call) => (call.guest() ? roles.rolesOf(call.world, me(call)) : []),
  'GET v3/workcore/wc/api/member/verify/detail': (call) =>
    roles.verificationOf(call.world, me(call), Number(call.data.roleType)) ?? {},
  'POST v3/workcore/wc/api/member/verify/save': (call) => void roles.saveVerification(call.world, me(call), call.data),
  'POST v3/workcore/wc/api/member/verify/submit': (call) =>
    void roles.submitVerification(call.world, me(call), call.data),
  'POST v3/workcore/wc/api/member/verify/withdraw': (call) =>
    roles.withdrawVerification(call.world, me(call), call.data.verifyId),

  'GET v3/workcore/wc/api/job/mine': (call) => {
    const memberId = me(call)
    // This compares text. Without a start date every time is at least the empty string, so no job
    // is dropped. A time that begins with the given day sorts after it, so jobs of that day are
    // included.
    const own = call.world.wcJobs.filter(
      (job) => job.employerId === memberId && job.createTime! >= (call.data.startDate ?? ''),
    )
    return paged(
      call,
      inStatus(call, own).map((job) => jobView(call.world, job)),
    )
  },
  'POST v3/workcore/wc/api/job/save': (call) => {
    const job = call.data.jobId ? myJob(call) : undefined
    // A request without `jobId`, or for a job whose status is 0, saves a draft. A job with another
    // status goes on to the next line, which puts it on the shelf with the changed data.
    if (!job?.status) return { jobId: jobs.saveDraft(call.world, me(call), call.data).jobId }
    // The job's id is part of the operation name, so that requests for different jobs are distinct
    // operations to `once`.
    onlyOnce(call, `reshelf ${job.jobId}`, () => jobs.putOnShelf(call.world, job, call.data))
    return { jobId: job.jobId }
  },
  'POST v3/workcore/wc/api/job/publish': (call) =>
    onlyOnce(call, 'publish', () => {
      const { jobId, jobNo, payableAmount } = jobs.publish(call.world, me(call), call.data)
      return { jobId, jobNo, payableAmount }
    }),
  'GET v3/workcore/wc/api/job/pay/info': (call) => jobView(call.world, jobs.checkUnpaid(myJob(call))),
  'GET v3/workcore/wc/api/job/pay/wallet': (call) => ({
    needPay: myJob(call).actualPayAmount,
    balanceAvailable: yuan(cents(call.member().balance)),
    payPwdSet: !!call.member().payPwd,
  }),
  'POST v3/workcore/wc/api/job/pay/balance': (call) => {
    const job = myJob(call)
    // The password check comes before the payment, so a refusal here leaves the job unpaid.
    checkPassword(call.member(), call.data.payPwd)
    jobs.pay(call.world, job)
    // The view is built after `pay`, so it shows the job as the payment left it.
    return jobView(call.world, job)
  },
  'POST v3/workcore/wc/api/job/off-shelf': (call) => jobs.takeOffShelf(call.world, myJob(call), call.data.reason),
  'POST v3/workcore/wc/api/job/on-shelf': (call) => jobs.putOnShelf(call.world, myJob(call)),
  'POST v3/workcore/wc/api/job/off-shelf/refund': (call) => jobs.askRefund(call.world, myJob(call)),

  'POST v3/workcore/wc/api/job/apply': (call) =>
    onlyOnce(call, 'apply', () => ({
      applicationId: orders.apply(call.world, jobs.jobOf(call.world, call.data.jobId), me(call)).applicationId,
    })),
  'POST v3/workcore/wc/api/job/application/cancel': (call) =>
    orders.cancelApplication(call.world, application(call, 'employee'), call.data.reason),
  'GET v3/workcore/wc/api/job/application/mine': (call) => {
    const memberId = me(call)
    const own = call.world.wcApplications.filter(({ employeeId }) => employeeId === memberId)
    return paged(
      call,
      inStatus(call, own).map((one) => applicationView(call.world, one)),
    )
  },
  'GET v3/workcore/wc/api/employer/applications': (call) => {
    // Going through `myJob` ties the list to a job of the signed-in member. Filtering by the
    // `jobId` of the request directly would skip that check.
    const { jobId } = myJob(call)
    const all = call.world.wcApplications.filter((one) => one.jobId === jobId)
    return whole(
      call,
      all.map((one) => applicationView(call.world, one)),
    )
  },
  'POST v3/workcore/wc/api/employer/applications/hire': (call) =>
    onlyOnce(call, 'hire', () => void orders.hire(call.world, application(call, 'employer'))),
  'POST v3/workcore/wc/api/employer/applications/reject': (call) =>
    orders.reject(call.world, application(call, 'employer'), call.data.reason),

  'GET v3/workcore/wc/api/order/mine': (call) => {
    const memberId = me(call)
    // A member can be on either side, so this list mixes orders they work on with orders they pay
    // for.
    const own = call.world.wcOrders.filter((order) => [order.employeeId, order.employerId].includes(memberId))
    return paged(
      call,
      inStatus(call, own).map((order) => orderView(call.world, order)),
    )
  },
  'GET v3/workcore/wc/api/order/detail': (call) => {
    const { order, side } = myOrder(call)
    return orderDetailView(call.world, order, side)
  },
  'POST v3/workcore/wc/api/order/employee/complete': completeAs('employee'),
  'POST v3/workcore/wc/api/order/employer/complete': completeAs('employer'),
  'POST v3/workcore/wc/api/order/cancel': (call) =>
    onlyOnce(call, 'cancel', () => orders.cancelOrder(call.world, myOrder(call).order, call.data.reason)),
  'POST v3/workcore/wc/api/order/review': (call) =>
    onlyOnce(call, 'review', () => {
      // The order is looked up inside `run`, so this happens only when `once` actually runs the
      // operation.
      const { order, side } = myOrder(call)
      return orders.review(call.world, order, side, call.data)
    }),

  'GET v3/workcore/wc/api/notification/list': (call) => whole(call, myNotices(call), 0, Number(call.data.size) || 100),
  'POST v3/workcore/wc/api/notification/read': (call) => {
    // The search covers the member's own notices only. The id of another member's notice gets the
    // same refusal as an unknown one.
    const notice = myNotices(call).find(({ id }) => sameId(id, call.data.id)) ?? refuse(210104, '通知不存在')
    notice.isRead = 1
  },
  'POST v3/workcore/wc/api/notification/read-all': (call) => myNotices(call).forEach((notice) => (notice.isRead = 1)),
} satisfies Answers<typeof calls>
