/*
 * Plugs the jobs feature into the demo: its records, accounts, hooks and the pages that can be
 * opened. The record lists start empty and `seed.tellHistory` is registered as their history.
 * Responses under the workcore path lose the quotes around fields ending in "Id" whose value has
 * exactly 18 digits, the length that `longId` makes. The two hooks stand in for an auditor and for
 * the passing of time, and call the same functions as the rest of the feature.
 */
import { defineArea } from '../../area'
import { DAY, refuse, say, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { memberByMobile } from '../login/signIn'
import { finishRefund } from './jobs'
import { advance } from './orders'
import * as seed from './seed'
import { audit } from './verification'

/**
 * Returns a function, so the search runs on the world it is given and not while this module loads.
 * The owner must have a job in that status, or the lookup throws.
 */
const ownJob = (status: number) => (world: World) =>
  `jobId=${world.wcJobs.find((job) => job.employerId === OWNER && job.status === status)!.jobId}`
/**
 * Works like `ownJob`, but for orders in which the owner is the employer.
 */
const ownOrder = (status: number) => (world: World) =>
  `orderId=${world.wcOrders.find((order) => order.employerId === OWNER && order.status === status)!.orderId}`

export default defineArea({
  records: {
    wcVerifications: () => [],
    wcJobs: () => [],
    wcApplications: () => [],
    wcOrders: () => [],
    wcNotices: () => [],
    // An object and not a list, because `once` looks answers up by a key of member, operation and
    // request id.
    wcAnswers: () => ({}),
  },
  adds: { members: seed.makeMembers },
  history: seed.tellHistory,
  accounts: seed.accounts,
  envelopes: {
    // Send long ids as bare numbers on purpose: the app must read them without losing digits.
    'v3/workcore/': (outcome) => JSON.stringify(outcome).replace(/("\w+Id":)"(\d{18})"/g, '$1$2'),
  },
  serves: {
    // The path of an uploaded picture begins with "/img/". The verification page puts "/img/" before it once more.
    'img/img/': (_call, request, response) =>
      response.writeHead(302, { location: request.url!.slice('/img'.length) }).end(),
  },
  hooks: {
    'job-audit': {
      about: "Jobs: approves a member's submitted verifications, or rejects them if there is a reason",
      fields: { mobile: seed.WAITING.mobile, reason: '' },
      run({ world, data }) {
        const memberId = memberByMobile(world, data.mobile)?.memberId
        // An unknown mobile leaves `memberId` undefined, which matches no verification and ends in
        // the refusal below. The filter makes a new list, so `audit` can change statuses during
        // the loop.
        const waiting = world.wcVerifications.filter((one) => one.memberId === memberId && one.status === 1)
        if (!waiting.length) refuse(255, '该会员没有待审核的认证')
        for (const one of waiting) audit(world, one, String(data.reason ?? ''))
        return say('已审核')
      },
    },
    'job-step': {
      about:
        "Jobs: takes the next step of an order, by default the newest. With a job's number, completes the job's refund or, if there is none, sets its start date to yesterday",
      fields: { no: '' },
      run({ world, data: { no } }) {
        // `job` is falsy both for an empty `no` and for a number that is no job's, and both cases
        // go on to the orders. With an empty `no` the first order is taken, which is the newest
        // because `hire` puts orders in front.
        const job = no && world.wcJobs.find(({ jobNo }) => jobNo === no)
        if (!job)
          advance(world, world.wcOrders.find(({ orderNo }) => !no || orderNo === no) ?? refuse(255, '没有这个单号'))
        else if (job.paymentStatus === 2) finishRefund(world, job)
        else job.workStartDate = `${timeText(Date.now() - DAY).slice(0, 10)} 00:00:00`
        // Reached after any of the three steps. The refund step does not wait for `refundDue`, and
        // a start date of yesterday makes `putOnShelf` refuse to relist the job without new terms.
        return say('已推进')
      },
    },
  },
  openings: {
    '/wc/zone/index': {},
    '/wc/zone/region': { as: 'guest' },
    '/wc/roles/index': {},
    '/wc/message/index': {},
    '/wc/verify/index': { as: seed.REFUSED.mobile, query: 'roleType=1' },
    '/wc/job/detail': {
      // Needs an open, urgent job in the world; without one the lookup throws.
      query: (world) => `jobId=${world.wcJobs.find((job) => job.status === 2 && job.urgent)!.jobId}`,
    },
    '/wc/job/apply-success': {
      query: (world) =>
        `jobId=${world.wcApplications.find((one) => one.employeeId === OWNER && one.status === 1)!.jobId}`,
    },
    '/wc/mine/applications': {},
    '/wc/publish/index': {},
    '/wc/pay/index': { query: ownJob(1) },
    '/wc/pay/fail': { query: ownJob(1) },
    '/wc/publish/success': { query: ownJob(2) },
    '/wc/mine/orders': {},
    '/wc/order/detail': { query: ownOrder(1) },
    '/wc/review/index': { query: (world) => `${ownOrder(5)(world)}&role=2` },
    '/wc/mine/jobs': {},
    '/wc/employer/applications': { query: ownJob(2) },
  },
})
