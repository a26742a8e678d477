import { refuse, sameId, say, type Call } from '../../core'
import { applyAfterSaleDeadlines } from '../afterSale/steps'
import { applyGiftDeadlines } from './gifts'
import { applyOrderDeadlines } from './orders'
import type { Order } from './records'

/** The member's orders as they are by now. */
export function ownOrders({ world, member }: Call) {
  const { memberId } = member()
  applyAfterSaleDeadlines(world)
  applyOrderDeadlines(world)
  applyGiftDeadlines(world)
  return world.orders.filter((order) => order.memberId === memberId && !order.deleted)
}

export const ownOrder = (call: Call, orderSn = call.data.orderSn) =>
  ownOrders(call).find((order) => sameId(order.orderSn, orderSn)) ?? refuse(255, '订单不存在')

/** The gifts that the member has opened, as they are by now. */
export function receivedOrders(call: Call) {
  ownOrders(call)
  return call.world.orders.filter((order) => order.gift?.receiveMemberId === call.member().memberId)
}

/** For what the receiver of a gift may do too: read, track, extend, receive and evaluate. */
export const sharedOrder = (call: Call) =>
  receivedOrders(call).find((order) => sameId(order.orderSn, call.data.orderSn)) ?? ownOrder(call)

export const originOf = ({ headers }: Call) => `http://${headers.host}`

/** Changes one order and says so. */
export const change =
  (msg: string, run: (order: Order, call: Call) => void, find: (call: Call) => Order = ownOrder) =>
  (call: Call) => {
    run(find(call), call)
    return say(msg)
  }
