import { refuse, sameId, say, type Call } from '../../core'
import { currentCases } from '../afterSale/steps'
import { keepTime } from './orders'
import type { Order } from './records'

/** The member's orders as they are by now. */
export function ownOrders({ world, member }: Call) {
  const { memberId } = member()
  currentCases(world)
  keepTime(world)
  return world.orders.filter((order) => order.memberId === memberId && !order.deleted)
}

export const ownOrder = (call: Call, orderSn = call.data.orderSn) =>
  ownOrders(call).find((order) => sameId(order.orderSn, orderSn)) ?? refuse(255, '订单不存在')

export const originOf = ({ headers }: Call) => `http://${headers.host}`

/** Changes one order and says so. */
export const change = (msg: string, run: (order: Order, call: Call) => void) => (call: Call) => {
  run(ownOrder(call), call)
  return say(msg)
}
