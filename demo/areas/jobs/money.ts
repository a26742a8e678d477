import { cents } from '../../core'
import type { World } from '../../world'
import { BALANCE, changeBalance } from '../wallet/balance'
import { DICTIONARIES } from './common'
import type { KeptJob, Order } from './records'

/** Returns the fees of a job in yuan, each rounded to a cent. */
export function feesOf({ unitPrice = 0, quantity = 0, headcount }: KeptJob) {
  const { serviceRate, paymentFeeRate: paymentRate } = DICTIONARIES
  const labor = Math.round(cents(unitPrice) * Number(quantity)) * headcount
  const service = Math.round(labor * serviceRate)
  const payment = Math.round((labor + service) * paymentRate)
  return {
    ...{ serviceRate, paymentRate, laborAmount: labor / 100, serviceFee: service / 100, paymentFee: payment / 100 },
    ...{ payableAmount: (labor + service) / 100, actualPayAmount: (labor + service + payment) / 100 },
  }
}

/** Returns the share of a job's fees that belongs to one worker. */
export function shareOf({ laborAmount, serviceFee, headcount }: KeptJob) {
  const [labor, service] = [cents(laborAmount!) / headcount, Math.floor(cents(serviceFee!) / headcount)]
  return { laborAmount: labor / 100, serviceFee: service / 100, payableAmount: (labor + service) / 100 }
}

function book(world: World, memberId: number, change: number, type: number, description: string) {
  // The seeded balances already include what the seeded jobs have cost or earned.
  if (!world.isPast) changeBalance(world, memberId, change / 100, { type, description })
}

export function hold(world: World, job: KeptJob) {
  book(world, job.employerId, -cents(job.actualPayAmount!), BALANCE.spent, `招工托管，单号 ${job.jobNo}`)
  job.escrow.held += cents(job.payableAmount!)
  job.escrow.fees += cents(job.paymentFee!)
}

export function payOut(world: World, job: KeptJob, order: Order) {
  book(world, order.employeeId, cents(order.laborAmount), BALANCE.added, `找工工费，订单 ${order.orderNo}`)
  job.escrow.held -= cents(order.payableAmount)
  job.escrow.paidOut += cents(order.laborAmount)
  job.escrow.fees += cents(order.serviceFee)
}

export function repay(world: World, job: KeptJob, amount: number) {
  book(world, job.employerId, amount, BALANCE.refund, `招工退款，单号 ${job.jobNo}`)
  job.escrow.held -= amount
  job.escrow.repaid += amount
}

/** Returns the part of a job's escrow that is not reserved for an order, in cents. */
export const unbound = (world: World, job: KeptJob) =>
  world.wcOrders
    .filter((order) => order.jobId === job.jobId && order.status < 5)
    .reduce((rest, order) => rest - cents(order.payableAmount), job.escrow.held)
