/*
 * Turns stored rows into what a client receives. Each view takes the row, drops internal fields,
 * and adds names and job data looked up in the world at that moment, so nothing here is stored.
 * `orderDetailView` builds on `orderView`, `jobView` and `standing`, and is the one view that
 * depends on which side is looking.
 */
import type { Job, JobApplication, JobOrder, JobOrderDetail, OrderAction } from '@/api/workcore/records'
import type { World } from '../../world'
import { jobOf } from './jobs'
import { shareOf } from './money'
import { otherSide } from './orders'
import type { Application, KeptJob, Order, Side } from './records'
import { nameOf, verified } from './verification'

/**
 * Returns how many orders a member finished on one side, and the average rating received there.
 * The count also includes finished orders without reviews.
 */
function standing(world: World, memberId: number, side: Side) {
  // `${side}Id` selects `employeeId` or `employerId`, so the names in `Side` must match the fields
  // of `Order`.
  const done = world.wcOrders.filter((order) => order[`${side}Id`] === memberId && order.status === 5)
  // Reviews are hidden, and do not count, until both sides have written one.
  const ratings = done.flatMap(({ reviews }) => (reviews[side] && reviews[otherSide(side)]?.rating) || [])
  // Ratings of 5 and 4 give 9 / 2 = 4.5. Without ratings 0 / 0 is NaN, which becomes undefined.
  return { count: done.length, rating: ratings.reduce((sum, one) => sum + one, 0) / ratings.length || undefined }
}

/**
 * Passes on every field of the job except the three listed ones. A new internal field of `KeptJob`
 * must be added to that list, or clients receive it. `appliedCount` includes rejected and
 * cancelled applications.
 */
export const jobView = (world: World, job: KeptJob): Job => ({
  ...Object.fromEntries(Object.entries(job).filter(([key]) => !['escrow', 'savedUnder', 'refundDue'].includes(key))),
  employerName: nameOf(world, job.employerId, 3, 2),
  workStartDate: job.workStartDate.slice(0, 10),
  workEndDate: job.workEndDate.slice(0, 10),
  employerRating: standing(world, job.employerId, 'employer').rating,
  appliedCount: world.wcApplications.filter(({ jobId }) => jobId === job.jobId).length,
})

/**
 * `jobCodes` stays undefined unless the applicant is approved as a worker.
 */
export function applicationView(world: World, one: Application): JobApplication {
  const job = jobOf(world, one.jobId)
  const { jobNo, jobName, unitPrice, priceUnit, workStartDate } = job
  return {
    ...{ ...one, jobNo, jobName, unitPrice, priceUnit, workStartDate, laborAmount: shareOf(job).laborAmount },
    employerName: nameOf(world, job.employerId, 3, 2),
    employeeName: nameOf(world, one.employeeId, 1),
    employeeVerifyLabel: '实名认证',
    jobCodes: verified(world, one.employeeId, 1)?.jobCodes,
  }
}

/**
 * Blanks the reviews, because one side must not see the other's too early; `orderDetailView` hands
 * them out by its own rule. The dates are those of the order, not of the job.
 */
export function orderView(world: World, order: Order): JobOrder {
  const { jobName, unitPrice, priceUnit, shiftStart, shiftEnd, town, village, address } = jobOf(world, order.jobId)
  return {
    ...{ ...order, reviews: undefined },
    ...{ jobName, unitPrice, priceUnit, shiftStart, shiftEnd, town, village, address },
    ...{ workStartDate: order.plannedStartTime, workEndDate: order.plannedEndTime, employeeAmount: order.laborAmount },
    ...(order.status === 6 && { refundStatus: 3, refundAmount: order.payableAmount }),
    employerName: nameOf(world, order.employerId, 3, 2),
    employeeName: nameOf(world, order.employeeId, 1),
  }
}

/**
 * Shows an order to one of its two sides. `side` decides the actions, whose rating appears, and
 * which review counts as one's own.
 */
export function orderDetailView(world: World, order: Order, side: Side): JobOrderDetail {
  const { status, reviews, orderId, orderNo, laborAmount } = order
  const job = jobOf(world, order.jobId)
  const shown = orderView(world, order)
  // The application must still be in the world, whatever its state, since its time is read below.
  const application = world.wcApplications.find(({ applicationId }) => applicationId === order.applicationId)!
  const peer = standing(world, order[`${otherSide(side)}Id`], otherSide(side))
  // The actions follow from the status: 1 can be cancelled, 3 can be confirmed by a side that has
  // not done so, and 5 can be reviewed once per side. In other states just the contact remains.
  const actions: OrderAction[] = ['CONTACT_SERVICE']
  if (status === 1) actions.push('CANCEL')
  if (status === 3 && !order[`${side}CompleteTime`]) actions.push('CONFIRM_COMPLETE')
  if (status === 5 && !reviews[side]) actions.push('REVIEW')
  // The other side's review appears after one's own is written. If the worker alone has reviewed,
  // the employer gets neither text, but the action `REVIEW`.
  return {
    order: shown,
    job: {
      ...jobView(world, job),
      workStartDate: order.plannedStartTime.slice(0, 10),
      workEndDate: order.plannedEndTime.slice(0, 10),
    },
    ...{
      actions,
      currentRole: side === 'employee' ? 1 : 2,
      employerName: shown.employerName,
      employeeName: shown.employeeName,
    },
    ...{ peerRating: peer.rating, peerFinishedCount: peer.count, payChannel: 'BALANCE', payTime: job.payTime },
    ...{ applyTime: application.applyTime, hireTime: order.hireTime },
    ...{ myReview: reviews[side], peerReview: reviews[side] && reviews[otherSide(side)] },
    settlement: order.settlementDue
      ? {
          settlementId: orderId,
          settlementNo: orderNo.replace('WO', 'JS'),
          status: status === 5 ? 4 : 1,
          employeeAmount: laborAmount,
        }
      : undefined,
  }
}
