/*
 * Registers the order area with `defineArea`: its records, the sample history, named states, hooks
 * and the queries with which its pages open. The states work by changing the world they are given,
 * either emptying lists or adding orders through the seed helpers.
 */
import { defineArea } from '../../area'
import { timeText } from '../../core'
import { hooks } from './hooks'
import { makeOrders } from './history'
import { bought, ofOrder, order } from './seed'

export default defineArea({
  records: { orders: () => [] },
  history: makeOrders,
  states: {
    'no-orders': {
      about: 'There are no orders',
      // After-sale cases and spreader orders are emptied together with the orders they belong to.
      // `void` drops the value of `Object.assign`.
      run: (world) => void Object.assign(world, { orders: [], afterSales: [], spreaderOrders: [] }),
    },
    'two-orders-to-pay': {
      about: 'Two unpaid orders and no others',
      run: (world) => {
        world.orders = []
        world.payments = []
        world.afterSales = []
        world.spreaderOrders = []
        order(world, ['连城红心红薯', '手工桃酥'], 1, 10)
        order(world, ['井盐'], 3, 10)
      },
    },
    'balance-due': {
      about: 'A presale whose deposit is paid and whose balance is due now',
      run: (world) => {
        const { promotionId } = bought(world, '大樱桃', 1)
        const activity = world.activities.find((one) => one.promotionId === promotionId)
        // Whether a balance can be paid is read from the activity, not from the order, so the
        // start time is changed there.
        if (activity?.promotionType === 103) activity.remainStartTime = timeText()
      },
    },
  },
  hooks,
  openings: {
    '/expackage/order/list': {},
    '/expackage/order/detail': { query: ofOrder(20) },
    '/expackage/order/tradeSuccess': { query: ofOrder(40) },
  },
})
