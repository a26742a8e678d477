/*
 * Turns orders into bill lines and adds lines up to bill totals. `lineOf` collects the facts of a
 * real order and `archivedLines` invents them from the bill's id and a position; both pass through
 * `billOrder`, which applies the commission and the signs. Bill totals only add up finished lines,
 * so they agree with the rows shown.
 */
import type { BillOrder, BillTerm } from '@/api/system/seller/bill'
import { cents, DAY, timeText, yuan } from '../../../core'
import type { World } from '../../../world'
import type { Order } from '../../order/records'
import type { Bill, Ledger } from './records'

export const IN_AFTER_SALE = 60
const COMMISSION = 0.02
const REFUNDED = 300

/**
 * Tells whether a term adds to the shop's money or reduces it. `TERMS` takes its keys from here,
 * so a term entered here reaches the lines and the totals without further changes.
 */
const SIGNS: Record<BillTerm, 1 | -1> = {
  orderAmount: 1,
  dividePrice: -1,
  commission: -1,
  refundAmount: -1,
  platformVoucherAmount: 1,
  integralCashAmount: 1,
  compensationAmount: -1,
  attachCommission: -1,
  servicePrice: -1,
  orderCashbackAmount: -1,
  platformLotteryAmount: 1,
  platformCoinAmount: 1,
}
const TERMS = Object.keys(SIGNS) as BillTerm[]

/**
 * Adds in cents, whatever form the amounts have; missing ones count as 0.
 */
export const sumOf = <Row>(rows: Row[], amount: (row: Row) => number | string | null | undefined) =>
  rows.reduce((all, row) => all + cents(amount(row) ?? 0), 0)

type Sale = Pick<BillOrder, 'orderSn' | 'paymentName' | 'createTime' | 'finishTime'> &
  Partial<Record<BillTerm | 'firstCommission' | 'secondCommission', number>> & { orderAmount: number }

function billOrder({ firstCommission = 0, secondCommission = 0, ...sale }: Sale): BillOrder {
  // Commission is due on what remains after refunds. For an order of 300 with 100 refunded it is
  // 200 * 0.02 = 4, and the shop gets 300 - 100 - 4 = 196.
  const commission = (sale.orderAmount - (sale.refundAmount ?? 0)) * COMMISSION
  const terms = { ...sale, commission, attachCommission: firstCommission + secondCommission }
  // Each term is converted to cents before adding, just as for its own column below, so the
  // columns of a line explain its result. Terms that were not given count as 0.
  const settleAmount = yuan(TERMS.reduce((all, term) => all + SIGNS[term] * cents(terms[term] ?? 0), 0))
  return {
    ...sale,
    ...Object.fromEntries(TERMS.map((term) => [term, yuan(cents(terms[term] ?? 0))])),
    productPrice: yuan(cents(sale.orderAmount)),
    profit: settleAmount,
    settleAmount,
    firstCommission: yuan(cents(firstCommission)),
    secondCommission: yuan(cents(secondCommission)),
  }
}

/**
 * Cases still in progress do not count, nor do those with an `afsType` of 2. An open case shows in
 * the state of the bill instead of its amounts.
 */
export const refundedCents = (world: World, order: Order) =>
  sumOf(
    world.afterSales.filter(
      ({ orderSn, state, afsType }) => orderSn === order.orderSn && state === REFUNDED && afsType !== 2,
    ),
    (one) => one.returnMoneyAmount,
  )

export function lineOf(world: World, order: Order) {
  const { orderSn, paymentName, createTime, platformVoucherAmount, integralCashAmount, platformCoinAmount } = order
  // A promoted order also costs the shop both spreader commissions, unless the commission has
  // state 2.
  const promoted = world.spreaderOrders.find((one) => one.orderSn === orderSn && one.commissionState !== 2)
  return billOrder({
    ...{ orderSn, paymentName, createTime, platformVoucherAmount, integralCashAmount, platformCoinAmount },
    finishTime: order.receiveTime,
    orderAmount: order.actualPayment,
    refundAmount: refundedCents(world, order) / 100,
    orderCashbackAmount: order.cashbackPaid,
    firstCommission: promoted?.firstCommission,
    secondCommission: promoted?.secondCommission,
  })
}

/** Makes up old orders for a bill. They are not in the order list. */
export const archivedLines = ({ billId, from }: Pick<Bill, 'billId' | 'from'>, count: number, promoted = false) =>
  Array.from({ length: count }, (_, at) =>
    billOrder({
      orderSn: `2026${billId}${String(at + 1).padStart(4, '0')}`,
      orderAmount: [168, 59.8, 236, 92.5, 318][(billId + at) % 5],
      platformVoucherAmount: at % 3 === 2 ? 5 : 0,
      ...(promoted && at % 2 === 1 && { firstCommission: 4.8, secondCommission: 1.2 }),
      paymentName: at % 2 ? '余额支付' : '微信支付',
      createTime: timeText(from + (at % 3) * DAY),
      finishTime: timeText(from + ((at % 3) + 3) * DAY),
    }),
  )

export const billAmounts = ({ orders }: Bill) =>
  Object.fromEntries(
    [...TERMS, 'settleAmount' as const].map((term) => [term, yuan(sumOf(orders, (line) => line[term]))]),
  )

export const settleCents = ({ orders }: Bill) => sumOf(orders, (line) => line.settleAmount)

/**
 * These amounts have already left `free`, which is why the balance adds them back: 50000 cents
 * free and 200 yuan held make 70000 cents.
 */
export const heldFlows = ({ flows }: Ledger) =>
  flows.filter((flow) => flow.businessType === 3 && flow.withdrawState === 1)

/** Returns the whole balance in cents, including withdrawals that are still under audit. */
export const balanceCents = (ledger: Ledger) => ledger.free + sumOf(heldFlows(ledger), (flow) => flow.businessAmount)
