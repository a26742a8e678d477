/*
 * Moves a job through its life. Its `status` runs from 0 draft, 1 unpaid, 2 open and 3 full to 4
 * off the shelf, 5 closed and 6 expired; `paymentStatus` is 0 unpaid, 1 paid, 2 refund asked, 3
 * refunded. `publish` builds on `saveDraft`, `pay` puts the money in escrow, and a refund needs
 * the job off the shelf or expired. Orders count on `hiredCount` and the escrow, so both must stay
 * in step with the status.
 */
import type { JobBody } from '@/api/workcore/records'
import { DAY, MINUTE, refuse, timeText } from '../../core'
import type { World } from '../../world'
import { longId, notify, serial, wrongState } from './common'
import { feesOf, hold, repay, unbound } from './money'
import type { KeptJob } from './records'
import { verified } from './verification'

/**
 * Compares strictly, so the id must arrive as text; a number never matches.
 */
export const jobOf = (world: World, jobId: unknown) =>
  world.wcJobs.find((job) => job.jobId === jobId) ?? refuse(210104, '招工单不存在或已失效')

export function ownJob(world: World, memberId: number, jobId: unknown) {
  const job = jobOf(world, jobId)
  return job.employerId === memberId ? job : refuse(210501, '无权操作该招工单')
}

export const jobPath = ({ jobId }: KeptJob) => `/wc/job/detail?jobId=${jobId}`
const tellEmployer = (world: World, job: KeptJob, event: string, title: string, text: string, at: number) =>
  notify(world, job.employerId, `JOB_${event}`, [title, `「${job.jobName}」${text}`], '/wc/mine/jobs', at)

/** Returns the fields that may also change when a job is relisted (重新上架). */
function termsOf(body: JobBody) {
  // Work type, price, quantity and headcount are left out on purpose: the escrow was computed from
  // them.
  const { province, city, district, town, address, requirement, description, settlementMethod, urgent } = body
  return {
    ...{ province, city, district, town, address, requirement, description, settlementMethod, urgent },
    ...{ workStartDate: body.workStartDate ?? '', workEndDate: body.workEndDate ?? '' },
    ...{ shiftStart: body.shiftStart, shiftEnd: body.shiftEnd, workPeriods: body.workPeriods },
    ...{ workPeriodsJson: JSON.stringify(body.workPeriods), restPeriods: JSON.stringify(body.restPeriods) },
  }
}

/**
 * Dates are compared as text, which follows time order because they begin with the year. The last
 * check looks at the first ten characters only, so a start today is allowed.
 */
function checkTerms({ workStartDate, workEndDate, town, address, workPeriods }: JobBody, at: number) {
  if (!workStartDate || !workEndDate || !town || !address || !workPeriods?.length) refuse(255, '招工信息不完整')
  if (workEndDate < workStartDate) refuse(255, '结束日期不能早于开始日期')
  if (workStartDate.slice(0, 10) < timeText(at).slice(0, 10)) refuse(255, '开始日期不能早于今天')
}

export function saveDraft(world: World, employerId: number, body: JobBody, at = Date.now()) {
  if (!verified(world, employerId, 2, 3)) refuse(255, '请先完成顾户认证')
  // Without a job id, a draft saved under the same request id is reused, so a repeated save
  // updates it and adds no second one.
  const former = body.jobId
    ? ownJob(world, employerId, body.jobId)
    : world.wcJobs.find((job) => job.employerId === employerId && job.status === 0 && job.savedUnder === body.requestId)
  // Only status 0 passes, so a published job cannot be rewritten here.
  if (former?.status) wrongState('该招工单已发布，不能修改')
  const { workType, jobCode, jobName, priceUnit, unitPrice, quantity, headcount = 1, requestId } = body
  const written = {
    ...termsOf(body),
    workType,
    jobCode,
    jobName,
    priceUnit,
    unitPrice,
    quantity,
    headcount,
    savedUnder: requestId,
  }
  const job: KeptJob = former ?? {
    ...written,
    ...{ jobId: longId(world), employerId, status: 0, paymentStatus: 0, hiredCount: 0, paymentType: 'PREPAY' },
    createTime: timeText(at),
    escrow: { held: 0, paidOut: 0, repaid: 0, fees: 0 },
  }
  if (!former) world.wcJobs.unshift(job)
  Object.assign(job, written)
  // Must follow the assignment above, because the fees are computed from the new price, quantity
  // and headcount.
  return Object.assign(job, feesOf(job))
}

/**
 * All checks on the terms and prices come before `saveDraft`, so a refused body leaves no draft
 * behind. A plain draft may lack prices; its fees are then 0.
 */
export function publish(world: World, employerId: number, body: JobBody, at = Date.now()) {
  checkTerms(body, at)
  if (!body.jobName) refuse(255, '请选择具体工种')
  // A missing value becomes NaN, which is not above 0, so it is refused like a zero.
  const isPriced = [body.unitPrice, body.quantity, body.headcount].every((value) => Number(value) > 0)
  if (!isPriced || !body.priceUnit || !Number.isInteger(body.headcount)) refuse(255, '工价、用工量或人数不正确')
  const job: KeptJob = saveDraft(world, employerId, body, at)
  return Object.assign(job, {
    status: 1,
    jobNo: serial(world, 'ZG'),
    shareCode: world.newId().toString(36).toUpperCase(),
    payDeadline: timeText(at + DAY),
  })
}

export function checkUnpaid(job: KeptJob) {
  if (job.status !== 1) wrongState(job.paymentStatus ? '该招工单已支付，无需重复支付' : '该招工单不在待支付状态')
  return job
}

export function pay(world: World, job: KeptJob, at = Date.now()) {
  // Money moves before the status does: if `hold` throws, the job is still unpaid and can be paid
  // later.
  hold(world, checkUnpaid(job))
  Object.assign(job, { status: 2, paymentStatus: 1, payTime: timeText(at), publishTime: timeText(at) })
  tellEmployer(world, job, 'PUBLISHED', '招工单已发布', '已进入招工中，可在「我的招工」查看报名', at)
}

function cancelOpenApplications(world: World, job: KeptJob, handleRemark: string, at: number) {
  // Touches only applications still waiting; hired workers keep their orders.
  for (const one of world.wcApplications.filter(({ jobId, status }) => jobId === job.jobId && status === 1)) {
    Object.assign(one, { status: 4, handleRemark, handleTime: timeText(at) })
    notify(
      world,
      one.employeeId,
      'APPLICATION_CANCELLED',
      ['报名已取消', `「${job.jobName}」${handleRemark}`],
      jobPath(job),
      at,
    )
  }
}

export function takeOffShelf(world: World, job: KeptJob, offShelfReason: string, at = Date.now()) {
  if (job.status !== 2 && job.status !== 3) wrongState()
  Object.assign(job, { status: 4, offShelfReason, offShelfTime: timeText(at) })
  cancelOpenApplications(world, job, '招工单已下架', at)
  tellEmployer(world, job, 'OFF_SHELF', '招工单已下架', '可重新上架或申请退款', at)
}

/** Relists a job. With `body` it gets new terms, but keeps its prices. */
export function putOnShelf(world: World, job: KeptJob, body?: JobBody, at = Date.now()) {
  // Once a refund has been asked for, `paymentStatus` is no longer 1 and the job cannot come back.
  if (job.status !== 4 || job.paymentStatus !== 1) wrongState()
  const isFull = job.hiredCount >= job.headcount
  // `cancelOrder` repays a place but leaves `hiredCount` as it is. With headcount 3, three hires
  // and one cancellation the job still counts as full, and there is no money held for a
  // replacement.
  if (isFull && world.wcOrders.some(({ jobId, status }) => jobId === job.jobId && status === 6))
    refuse(255, '取消订单的名额已退款，需要招人请重新发布')
  if (body) checkTerms(body, at)
  else if (job.workStartDate <= timeText(at)) refuse(210304, '开工日期已到，请修改后重新上架')
  // Without a body the second argument is undefined, which `Object.assign` skips, so the old terms
  // remain.
  Object.assign(job, body && termsOf(body), {
    status: isFull ? 3 : 2,
    offShelfTime: undefined,
    offShelfReason: undefined,
  })
  tellEmployer(world, job, 'ON_SHELF', '招工单已重新上架', '已恢复招工', at)
}

export function askRefund(world: World, job: KeptJob, at = Date.now()) {
  if (job.status !== 4 || job.paymentStatus !== 1) wrongState()
  // `refundDue` is a number of milliseconds, unlike `payDeadline`, which is text.
  Object.assign(job, { paymentStatus: 2, refundDue: at + 2 * MINUTE })
  tellEmployer(world, job, 'REFUNDING', '退款申请已受理', '退款将退回钱包余额', at)
}

export function finishRefund(world: World, job: KeptJob, at = Date.now()) {
  // Only money not reserved for running orders goes back. For 3 workers at 34.97 yuan, 108.06 is
  // held and each order reserves 36.02; with one order running, 72.04 is repaid. The payment fee
  // was never part of the held sum, so it is not returned.
  const amount = unbound(world, job)
  repay(world, job, amount)
  job.paymentStatus = 3
  // A job that expired keeps status 6.
  if (job.status === 4) job.status = 5
  tellEmployer(world, job, 'REFUNDED', '退款已到账', `剩余托管金额 ¥${(amount / 100).toFixed(2)} 已退回钱包余额`, at)
}

/** Applies the deadlines of a job that have passed: payment, refund, end of work. */
export function ageJob(world: World, job: KeptJob, at: number) {
  if (job.status === 1 && job.payDeadline! < timeText(at)) job.status = 5
  if (job.paymentStatus === 2 && job.refundDue! <= at) finishRefund(world, job, at)
  // Only open jobs past their end date go on from here.
  if (job.status !== 2 || job.workEndDate >= timeText(at)) return
  // Set before `finishRefund`, which would otherwise leave the job open.
  job.status = 6
  cancelOpenApplications(world, job, '招工单已到期', at)
  finishRefund(world, job, at)
}
