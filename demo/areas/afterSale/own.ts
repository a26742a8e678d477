/*
 * Narrows after-sale cases and order lines to those that concern the requesting member, who may be
 * buyer or gift receiver. Lookups apply due deadlines first, so callers see current states.
 */
import { refuse, sameId, type Call } from '../../core'
import type { Order } from '../order/records'
import { applyAfterSaleDeadlines, caseAmong, currentCases, orderOfCase } from './steps'

/** Whether a member can see an order's cases: the buyer, or the friend who received it as a gift. */
const concerns = (order: Order, memberId: number) =>
  order.memberId === memberId || order.gift?.receiveMemberId === memberId

export function ownCases({ world, member }: Call) {
  const { memberId } = member()
  return currentCases(world).filter((one) => concerns(orderOfCase(world, one), memberId))
}

export const ownCase = (call: Call) => caseAmong(ownCases(call), call.data.afsSn)

/**
 * An orderSn in the request is optional, but if given it must match too. A line of someone else's
 * order is refused like one that does not exist.
 */
export function ownLine({ world, member, data }: Call, orderProductId = data.orderProductId) {
  const { memberId } = member()
  applyAfterSaleDeadlines(world)
  for (const order of world.orders.filter((one) => concerns(one, memberId))) {
    const line = order.lines.find((one) => sameId(one.orderProductId, orderProductId))
    if (line && (!data.orderSn || sameId(order.orderSn, data.orderSn))) return { order, line }
  }
  refuse(255, '订单商品不存在')
}
