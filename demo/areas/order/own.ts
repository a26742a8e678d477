import { refuse, sameId, say, type Call } from '../../core'
import { applyAfterSaleDeadlines } from '../afterSale/steps'
import { applyGiftDeadlines } from './gifts'
import { applyOrderDeadlines } from './orders'
import type { Order } from './records'

/** Returns the member's orders, after applying the deadlines that have passed. */
export function ownOrders({ world, member }: Call) {
  const { memberId } = member()
  applyAfterSaleDeadlines(world)
  applyOrderDeadlines(world)
  applyGiftDeadlines(world)
  return world.orders.filter((order) => order.memberId === memberId && !order.deleted)
}

export const ownOrder = (call: Call, orderSn = call.data.orderSn) =>
  ownOrders(call).find((order) => sameId(order.orderSn, orderSn)) ?? refuse(255, '订单不存在')

/** Returns the gift orders that this member has opened. */
export function receivedOrders(call: Call) {
  ownOrders(call)
  return call.world.orders.filter((order) => order.gift?.receiveMemberId === call.member().memberId)
}

/** Finds an order for actions that a gift's receiver may do too: read, extend and confirm the receipt, evaluate. */
export const sharedOrder = (call: Call) =>
  receivedOrders(call).find((order) => sameId(order.orderSn, call.data.orderSn)) ?? ownOrder(call)

export const originOf = ({ headers }: Call) => `http://${headers.host}`

/** Makes a route handler that changes one order and responds with `msg`. */
export const change =
  (msg: string, run: (order: Order, call: Call) => void, find: (call: Call) => Order = ownOrder) =>
  (call: Call) => {
    run(find(call), call)
    return say(msg)
  }
