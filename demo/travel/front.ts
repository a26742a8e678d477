/*
 * Answers with the packages of one order. It searches the member's own orders, so another member's
 * number is refused like an unknown one.
 */
import { refuse, sameId, type Routes } from '../core'
import { packagesOf } from '../areas/logistics/logistics'

export default {
  'GET logistics/details/get': ({ world, data, member }) => {
    const { memberId } = member()
    const order =
      world.orders.find((one) => one.memberId === memberId && sameId(one.orderSn, data.orderNo)) ??
      refuse(255, '订单不存在')
    return { logisticsDetailsPackages: packagesOf(world, order) }
  },
} satisfies Routes
