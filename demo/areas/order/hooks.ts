/*
 * Defines the hooks that move orders on as the shop, a friend or a passing deadline would. Apart
 * from `open-balance`, which changes an activity, they pick orders by state with `ordersIn`, apply
 * a step and report how many orders it touched. `withPoints` runs the same step on the points mall
 * first and then on the shop orders.
 */
import type { Area } from '../../area'
import { Refusal, refuse, sameId, timeText, type Call } from '../../core'
import { stepPointsOrders } from '../points/orders'
import { activityOfOrder, isStaged } from '../promotion/stages'
import { exchangeGift } from './gifts'
import { applyOrderDeadlines, receiveOrder, shipOrder } from './orders'
import { awaitsShop } from './views'

const FRIEND = 1002

/** Returns the orders in these states, or only the one named by `orderSn`. Refuses if there is none. */
const ordersIn = ({ world, data }: Call, ...states: number[]) => {
  // An empty `orderSn` matches every order in the given states.
  const orders = world.orders.filter(
    (order) => states.includes(order.orderState) && (!data.orderSn || sameId(order.orderSn, data.orderSn)),
  )
  return orders.length ? orders : refuse(255, '没有这样的订单')
}
const count = (orders: unknown[]) => ({ orders: orders.length })

/** Lets a hook also move orders of the points mall (积分商城). Refuses only if neither mall has a fitting order. */
const withPoints =
  (step: Parameters<typeof stepPointsOrders>[1], run: (call: Call) => { orders: number }) => (call: Call) => {
    // Stays outside the `try`, so an error from the points step itself reaches the caller. If it
    // moves two orders and `run` then refuses, the result is 2; if it moves none, the refusal is
    // passed on.
    const moved = stepPointsOrders(call, step)
    try {
      return { orders: moved.length + run(call).orders }
    } catch (refusal) {
      if (moved.length && refusal instanceof Refusal) return count(moved)
      throw refusal
    }
  }

export const hooks = {
  accept: {
    about: 'The shop accepts one booking, or all',
    fields: { orderSn: '' },
    // Paid orders that don't await the shop are filtered out after the check in `ordersIn`, so the
    // result can be 0 without a refusal.
    run: (call) =>
      count(
        ordersIn(call, 20)
          .filter(awaitsShop)
          .map((order) => (order.confirmed = true)),
      ),
  },
  ship: {
    about: 'The shop ships one paid order, or all',
    fields: { orderSn: '' },
    run: withPoints('ship', (call) => count(ordersIn(call, 20).filter((order) => shipOrder(call.world, order)))),
  },
  receive: {
    about: 'The time to confirm the receipt runs out, for one shipped order or all',
    fields: { orderSn: '' },
    run: withPoints('receive', (call) => count(ordersIn(call, 30).map((order) => receiveOrder(call.world, order)))),
  },
  expire: {
    about: 'The time to pay runs out, for one order or all',
    fields: { orderSn: '' },
    run: withPoints('expire', (call) => {
      // Orders with the same `paySn` are paid together, so naming one of them expires all of them.
      const serials = ordersIn(call, 10).map((order) => order.paySn)
      const orders = call.world.orders.filter((order) => serials.includes(order.paySn))
      // `applyOrderDeadlines` cancels when `cancelTime <= now`, so the current time is already
      // due. It walks all orders, so others that are overdue are handled too.
      for (const order of orders) order.cancelTime = timeText()
      applyOrderDeadlines(call.world)
      return count(orders)
    }),
  },
  'open-balance': {
    about: 'The balance of a presale or ladder group order can be paid from now on',
    fields: { orderSn: '' },
    run: ({ world, data }) => {
      const order = world.orders.find((one) => sameId(one.orderSn, data.orderSn))
      const activity = order && activityOfOrder(world, order)
      if (!isStaged(activity)) refuse(255, '该订单没有尾款')
      // The start time belongs to the activity, so other orders of the same activity are affected
      // as well.
      activity.remainStartTime = timeText()
    },
  },
  'exchange-gift': {
    about: 'A friend opens one gift, or all, and enters an address',
    fields: { orderSn: '' },
    run: (call) =>
      count(
        ordersIn(call, 20)
          .filter(({ gift, memberId }) => gift && gift.giftState < 4 && memberId !== FRIEND)
          .map((order) => exchangeGift(call.world, order, FRIEND)),
      ),
  },
} satisfies Area['hooks']
