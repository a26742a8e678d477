import { cents, refuse } from '../../core'
import type { World } from '../../world'
import type { Order, OrderLine } from '../order/records'
import type { AfterSale } from './records'

export const isOpen = ({ state }: AfterSale) => ![202, 300, 302, 400].includes(state)

export const casesOf = ({ afterSales }: World, { orderProductId }: OrderLine) =>
  afterSales.filter((one) => one.orderProductId === orderProductId)

/** Returns how many pieces of a line are neither refunded nor in an open case. */
export const piecesLeft = (world: World, line: OrderLine) =>
  casesOf(world, line)
    .filter((one) => isOpen(one) || (one.state === 300 && one.afsType !== 2))
    .reduce((left, one) => left - one.returnNum, line.productNum)

export interface Wish {
  line: OrderLine
  pieces: number
}

/** Returns the highest refund for each requested line, in cents. An unsent order's last pieces include its freight. */
export function refundable(world: World, order: Order, wishes: Wish[]) {
  const piecesOf = (line: OrderLine) => wishes.find((wish) => wish.line === line)?.pieces ?? 0
  const isAll = order.lines.every((line) => piecesLeft(world, line) === piecesOf(line))
  const paid = order.lines.reduce((sum, line) => sum + cents(line.paidAmount), 0)
  return wishes.map(({ line, pieces }, at) => {
    const left = piecesLeft(world, line)
    if (!Number.isInteger(pieces) || pieces < 1 || pieces > left) refuse(255, '超过了可申请的件数')
    // Rounds the sum from the first piece on, so that all partial refunds add up to what was paid.
    const upTo = (count: number) => Math.floor((cents(line.paidAmount) * count) / line.productNum)
    const goods = upTo(line.productNum - left + pieces) - upTo(line.productNum - left)
    const freight = isAll && !order.deliverTime && at === wishes.length - 1 ? cents(order.expressFee) : 0
    const cashback = paid && Math.min(goods, Math.round((cents(order.cashbackPaid ?? 0) * goods) / paid))
    return { line, pieces, freight, cashback, most: goods + freight - cashback }
  })
}
