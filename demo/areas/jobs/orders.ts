/*
 * Carries a job from application to settled order. An application is 1 waiting, 2 rejected, 3
 * hired or 4 cancelled; `hire` turns a waiting one into an order. An order goes from 1 hired, 2 on
 * duty, 3 waiting for confirmation and 4 waiting for settlement to 5 settled, or from 1 to 6
 * cancelled. Time drives most steps through `catchUp` and `advance`, but leaving status 3 takes
 * `complete` from both sides. Each payout or repayment changes the job's escrow together with the
 * order.
 */
import type { JobReview } from '@/api/workcore/records'
import { cents, DAY, refuse, timeText } from '../../core'
import type { World } from '../../world'
import { longId, notify, serial, wrongState } from './common'
import { ageJob, jobOf, jobPath } from './jobs'
import { payOut, repay, shareOf } from './money'
import type { Application, KeptJob, Order, Side } from './records'
import { nameOf, verified } from './verification'

export const applicationTo = (world: World, { jobId }: KeptJob, memberId?: number) =>
  world.wcApplications.find((one) => one.jobId === jobId && one.employeeId === memberId)

/**
 * Returns the first reason that applies, or undefined if the member may apply, so the order of the
 * checks decides which message is seen.
 */
export function whyNotApply(world: World, job: KeptJob, memberId: number) {
  if (job.employerId === memberId) return '不能报名自己发布的招工单'
  if (!verified(world, memberId, 1)) return '请先完成员工认证'
  // An application in any status counts, so a rejected or cancelled one also rules out a second
  // try.
  if (applicationTo(world, job, memberId)) return '不能重复报名同一招工单'
  if (job.status !== 2) return '该招工单当前不可报名'
}

const applicantsPath = ({ jobId }: KeptJob) => `/wc/employer/applications?jobId=${jobId}`

export function apply(world: World, job: KeptJob, employeeId: number, at = Date.now()) {
  const reason = whyNotApply(world, job, employeeId)
  if (reason) refuse(255, reason)
  const one: Application = {
    applicationId: longId(world),
    jobId: job.jobId,
    employeeId,
    status: 1,
    applyTime: timeText(at),
  }
  world.wcApplications.unshift(one)
  const words = ['收到新的报名', `${nameOf(world, employeeId, 1)} 报名了「${job.jobName}」，请及时确认`]
  notify(world, job.employerId, 'APPLICATION_PENDING', words, applicantsPath(job), at)
  return one
}

export function applicationOf(world: World, memberId: number, side: Side, applicationId: unknown) {
  const one =
    world.wcApplications.find((row) => row.applicationId === applicationId) ?? refuse(210104, '报名记录不存在')
  // An application stores only the worker, so the employer is found through its job.
  const owner = side === 'employee' ? one.employeeId : jobOf(world, one.jobId).employerId
  return owner === memberId ? one : refuse(210501, '无权操作该报名')
}

/**
 * Gate for every decision on an application: it can be handled once, from status 1. Returns the
 * job because the callers need it for their notices.
 */
function handle(world: World, one: Application, status: number, handleRemark: string, at: number) {
  if (one.status !== 1) wrongState('该报名已处理')
  Object.assign(one, { status, handleRemark, handleTime: timeText(at) })
  return jobOf(world, one.jobId)
}

export function cancelApplication(world: World, one: Application, reason: string, at = Date.now()) {
  const job = handle(world, one, 4, reason, at)
  const words = ['员工取消了报名', `${nameOf(world, one.employeeId, 1)} 取消了「${job.jobName}」的报名`]
  notify(world, job.employerId, 'APPLICATION_CANCELLED', words, applicantsPath(job), at)
}

export function reject(world: World, one: Application, reason: string, at = Date.now()) {
  const job = handle(world, one, 2, reason, at)
  notify(
    world,
    one.employeeId,
    'APPLICATION_REJECTED',
    ['报名未被录用', `「${job.jobName}」${reason}`],
    jobPath(job),
    at,
  )
}

function tell(world: World, order: Order, sides: Side[], event: string, title: string, text: string, at: number) {
  const words = [title, `「${jobOf(world, order.jobId).jobName}」${text}`]
  // The side's name forms the key, so "employee" reads `employeeId`.
  for (const side of sides)
    notify(world, order[`${side}Id`], event, words, `/wc/order/detail?orderId=${order.orderId}`, at)
}
const BOTH: Side[] = ['employee', 'employer']
export const otherSide = (side: Side): Side => (side === 'employee' ? 'employer' : 'employee')

export function hire(world: World, one: Application, at = Date.now()) {
  const job = jobOf(world, one.jobId)
  // Comes before `handle`, so a full or closed job leaves the application waiting. An application
  // already handled skips this and gets its own message from `handle`.
  if (one.status === 1 && job.status !== 2) wrongState('该招工单已招满')
  handle(world, one, 3, '', at)
  // With headcount 3 the third hire closes the job to further ones.
  if (++job.hiredCount >= job.headcount) job.status = 3
  // Relies on `handle` having set `handleTime`. The worker's share of the service fee is rounded
  // down, so the shares never add up to more than is held: 3.16 yuan over 3 workers gives 1.05
  // each, and the spare cent stays in escrow until a refund.
  const order: Order = {
    ...{ orderId: longId(world), orderNo: serial(world, 'WO'), status: 1, reviews: {}, ...shareOf(job) },
    ...{ jobId: job.jobId, applicationId: one.applicationId, employeeId: one.employeeId, employerId: job.employerId },
    hireTime: one.handleTime!,
    plannedStartTime: `${job.workStartDate.slice(0, 10)} ${job.shiftStart}:00`,
    plannedEndTime: `${job.workEndDate.slice(0, 10)} ${job.shiftEnd}:00`,
  }
  world.wcOrders.unshift(order)
  tell(world, order, ['employee'], 'APPLICATION_HIRED', '你已被录用', '已生成订单，请按时到岗', at)
  return order
}

export function partyTo(world: World, memberId: number, orderId: unknown) {
  const order = world.wcOrders.find((one) => one.orderId === orderId) ?? refuse(210104, '订单不存在')
  // The member must be one of the two parties; the side found here tells the caller in which role
  // they act.
  return { order, side: BOTH.find((side) => order[`${side}Id`] === memberId) ?? refuse(210501, '无权查看该订单') }
}

/** Takes the next automatic step of an order: start of work, end of work, or payout to the worker. */
export function advance(world: World, order: Order, at = Date.now()) {
  if (order.status === 1) {
    order.onDutyTime = timeText(at)
    tell(world, order, BOTH, 'ORDER_ON_DUTY', '订单已开工', '已进入「已上岗」', at)
  } else if (order.status === 2) {
    tell(world, order, BOTH, 'ORDER_WAIT_CONFIRM', '请确认完工', '用工已结束，请核对后确认', at)
  } else if (order.status === 4) {
    // Pays the wage to the worker and books the service fee as earned.
    payOut(world, jobOf(world, order.jobId), order)
    tell(world, order, BOTH, 'ORDER_SETTLED', '订单已结算', `工费 ¥${order.laborAmount.toFixed(2)} 已打入员工钱包`, at)
  } else wrongState()
  // Shared by the three branches: 1 to 2, 2 to 3 and 4 to 5. It comes last, so a payout that
  // throws leaves the order at 4.
  order.status++
}

export function complete(world: World, order: Order, side: Side, at = Date.now()) {
  // Comes before the status check, so a side that confirms twice is told so even after the order
  // has moved on.
  if (order[`${side}CompleteTime`]) wrongState('你已确认完工，无需重复确认')
  if (order.status !== 3) wrongState()
  order[`${side}CompleteTime`] = timeText(at)
  // The first confirmation only notifies the other side; the order stays at 3 until the second.
  if (!order[`${otherSide(side)}CompleteTime`])
    return tell(world, order, [otherSide(side)], 'ORDER_CONFIRMED', '对方已确认完工', '等你确认后进入结算', at)
  Object.assign(order, { status: 4, settlementDue: at + 7 * DAY })
  tell(world, order, BOTH, 'ORDER_WAIT_SETTLE', '订单待结算', '双方已确认完工，7 天后自动分账', at)
}

export function cancelOrder(world: World, order: Order, cancelReason: string, at = Date.now()) {
  if (order.status !== 1) wrongState('订单已开工或已结束，不能取消')
  // Lowers the held sum by the amount that the order reserved, and status 6 below ends that
  // reservation. The part of the escrow free for a refund is therefore the same before and after;
  // doing only one of the two would break this.
  repay(world, jobOf(world, order.jobId), cents(order.payableAmount))
  const cancelTime = timeText(at)
  Object.assign(order, { status: 6, cancelReason, cancelTime })
  const application = world.wcApplications.find(({ applicationId }) => applicationId === order.applicationId)!
  // Closes the worker's application as well; it remains in the list, so the worker cannot apply to
  // this job again.
  Object.assign(application, { status: 4, handleRemark: cancelReason, handleTime: cancelTime })
  tell(world, order, ['employee'], 'ORDER_CANCELLED', '订单已取消', cancelReason, at)
  tell(
    world,
    order,
    ['employer'],
    'ORDER_REFUNDED',
    '订单已取消并退款',
    `¥${order.payableAmount.toFixed(2)} 已退回钱包余额`,
    at,
  )
}

export function review(
  world: World,
  order: Order,
  side: Side,
  { rating = 0, tags, content }: JobReview,
  at = Date.now(),
) {
  // Each side can review once, and only after settlement.
  if (order.status !== 5 || order.reviews[side]) wrongState('该订单当前不能评价')
  // A missing rating defaults to 0 and is refused here, as are fractions.
  if (![1, 2, 3, 4, 5].includes(rating)) refuse(255, '请选择评分')
  tell(world, order, [otherSide(side)], 'ORDER_REVIEWED', '对方已评价', '双方都评价后互相可见', at)
  return (order.reviews[side] = { reviewId: world.newId(), rating, tags, content, createTime: timeText(at) })
}

/** Brings all orders and jobs up to the current time. */
export function catchUp(world: World, at = Date.now()) {
  const now = timeText(at)
  // Separate checks and not a chain, so an order whose start and end have both passed goes from 1
  // to 3 in one call. The recorded times are those of the call, not the planned ones.
  for (const order of world.wcOrders) {
    if (order.status === 1 && order.plannedStartTime <= now) advance(world, order, at)
    if (order.status === 2 && order.plannedEndTime <= now) advance(world, order, at)
    if (order.status === 4 && order.settlementDue! <= at) advance(world, order, at)
  }
  for (const job of world.wcJobs) ageJob(world, job, at)
}
