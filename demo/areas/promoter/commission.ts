/*
 * Keeps the commission of promoters in `world.spreaderOrders`, with one row for an order that
 * contains promoted goods. The row is frozen on payment, paid into the balances on receipt, and
 * reduced or made void by refunds. The functions at the end read the rows back as lists and totals
 * for one promoter. Amounts are stored in yuan but added in cents, so that fractions cause no
 * errors.
 */
import { cents } from '../../core'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import type { AfterSale } from '../afterSale/records'
import type { Order } from '../order/records'
import { BALANCE, changeBalance } from '../wallet/balance'
import { sharesOf } from './goods'
import { promoterOf } from './promoters'
import type { SpreaderOrder } from './records'

export const COMMISSION_STATES = { 1: '冻结', 2: '失效', 3: '结算' }

/**
 * Finding no row is normal: the buyer may have no promoter, or the order no promoted goods.
 */
const rowOf = (world: World, { orderSn }: { orderSn: string }) =>
  world.spreaderOrders.find((one) => one.orderSn === orderSn)

/**
 * Two pieces at 4.00 give 800 cents, so 8 yuan. Because refunds lower `pieces`, a second call
 * returns the commission that remains.
 */
function sums(lines: SpreaderOrder['lines']) {
  const sum = (level: 'first' | 'second') => lines.reduce((all, one) => all + cents(one[level]) * one.pieces, 0) / 100
  return { firstCommission: sum('first'), secondCommission: sum('second') }
}

/**
 * A promoter id of 0 drops its level, so callers never look up a member who does not exist.
 */
const levelsOf = (row: SpreaderOrder) =>
  [
    { level: 1, memberId: row.firstMemberId, commission: row.firstCommission },
    { level: 2, memberId: row.secondMemberId, commission: row.secondCommission },
  ].filter(({ memberId }) => memberId)

/**
 * Copies the shares into the row at the time of payment, so later changes to the promoted goods do
 * not affect this order. Adds no row if the buyer has no promoter or no line is promoted.
 */
export function freeze(world: World, order: Order) {
  // Someone above who is not in state 2 counts as 0. The search does not go on to the next person
  // up.
  const above = (memberId: number) => promoterOf(world, memberOf(world, memberId).spreaderMemberId)?.memberId ?? 0
  const firstMemberId = above(order.memberId)
  if (!firstMemberId) return
  const secondMemberId = above(firstMemberId)
  const lines = order.lines.flatMap(({ orderProductId, goodsId, productId, promotionId, productNum, isGift }) => {
    const records = isGift ? [] : world.spreaderGoods.filter((one) => one.goodsId === goodsId)
    // The same goods can be offered with several activities. The record with the line's own
    // activity wins, otherwise the first one applies.
    const promoted = records.find((one) => one.promotionId === promotionId) ?? records[0]
    if (!promoted) return []
    const { first, second } = sharesOf(promoted, productId)
    const { spreaderGoodsId } = promoted
    // Without a second promoter, the second share is 0 and does not go to the first promoter.
    return { orderProductId, spreaderGoodsId, pieces: productNum, first, second: secondMemberId ? second : 0 }
  })
  const { orderSn } = order
  if (lines.length)
    world.spreaderOrders.push({ orderSn, firstMemberId, secondMemberId, commissionState: 1, lines, ...sums(lines) })
}

export function payOut(world: World, order: Order, at: number) {
  const row = rowOf(world, order)
  // Only a frozen row is paid. As the state changes before the balances do, a repeated call pays
  // nothing more.
  if (row?.commissionState !== 1) return
  row.commissionState = 3
  const reason = { type: BALANCE.commission, description: `推手佣金，订单号${order.orderSn}` }
  for (const { memberId, commission } of levelsOf(row)) changeBalance(world, memberId, commission, reason, at)
}

export function makeVoid(world: World, order: Order) {
  const row = rowOf(world, order)
  if (row) row.commissionState = 2
}

/** Cancels the commission of refunded pieces. If it was already paid, takes back as much as the balance contains. */
export function followRefund(world: World, one: AfterSale, at: number) {
  // Type 2 cases and states other than 300 change nothing. Each case must arrive with state 300
  // only once, because the pieces are subtracted on every call.
  const row = one.state === 300 && one.afsType !== 2 ? rowOf(world, one) : undefined
  const line = row?.lines.find(({ orderProductId }) => orderProductId === one.orderProductId)
  if (!row || !line) return
  line.pieces -= one.returnNum
  if (row.commissionState === 3) {
    const reason = { type: BALANCE.removed, description: `订单退款，收回推手佣金，订单号${row.orderSn}` }
    for (const { level, memberId } of levelsOf(row)) {
      // For one returned piece at 4.00, 400 cents are due. With a balance of 2.50 only 2.50 is
      // taken, so the balance stops at 0.
      const due = cents(level === 1 ? line.first : line.second) * one.returnNum
      changeBalance(world, memberId, -Math.min(due, cents(memberOf(world, memberId).balance)) / 100, reason, at)
    }
  }
  // When all pieces are refunded, the row becomes void but keeps its amounts.
  if (row.lines.some(({ pieces }) => pieces > 0)) Object.assign(row, sums(row.lines))
  else row.commissionState = 2
}

/** Returns a promoter's share of each order, newest first. */
export function earningsOf(world: World, memberId: number) {
  // Takes the promoter's rows at either level. The `!` requires that the order of each row stays
  // in `world.orders`, since sorting reads its creation time.
  return world.spreaderOrders
    .flatMap((row) =>
      levelsOf(row)
        .filter((level) => level.memberId === memberId)
        .map((level) => ({ ...level, row, order: world.orders.find((one) => one.orderSn === row.orderSn)! })),
    )
    .sort((a, b) => b.order.createTime.localeCompare(a.order.createTime))
}

type Earnings = ReturnType<typeof earningsOf>

/**
 * State 3 gives the income already paid, state 1 the income still frozen.
 */
export const totalOf = (earnings: Earnings, state = 3) =>
  earnings.reduce((sum, one) => sum + (one.row.commissionState === state ? cents(one.commission) : 0), 0) / 100

/**
 * Void rows add to neither amount but still count in `spreaderOrderNum`.
 */
export const figuresOf = (earnings: Earnings) => ({
  income: totalOf(earnings).toFixed(2),
  expectIncome: totalOf(earnings, 1).toFixed(2),
  spreaderOrderNum: earnings.length,
})

/** Returns the commission that one goods has earned for a promoter. */
export const earnedWith = (earnings: Earnings, spreaderGoodsId: number) =>
  earnings
    .filter(({ row }) => row.commissionState === 3)
    .flatMap(({ row, level }) =>
      row.lines
        .filter((line) => line.spreaderGoodsId === spreaderGoodsId)
        .map((line) => cents(level === 1 ? line.first : line.second) * line.pieces),
    )
    .reduce((sum, part) => sum + part, 0) / 100
