/*
 * Shows a member their own points orders as a count, a list, details and a delivery trace; each
 * route starts from the member's own orders.
 */
import type * as calls from '@/api/integral/front/order'
import { orderDetail, orderRow, ownPointsOrder, ownPointsOrders, routeOf } from '../../../areas/points/orders'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/integral/front/integral/order/orderCount': (call) => ownPointsOrders(call).length,
  'GET v3/integral/front/integral/order/list': (call) => {
    // An empty orderState lists orders in every state.
    const { orderState } = call.data
    return paged(
      call,
      ownPointsOrders(call)
        .filter((order) => !orderState || order.orderState === Number(orderState))
        .map(orderRow),
    )
  },
  'POST v3/integral/front/integral/order/detail': (call) => orderDetail(ownPointsOrder(call)),
  'GET v3/integral/front/integral/order/getTrace': (call) => {
    const order = ownPointsOrder(call)
    // The parcel number comes from the last ten characters of paySn, so an order shows the same
    // number on each call.
    const carrier = order.isByPerson
      ? { type: 1, expressName: '张师傅', expressNumber: '13905780033' }
      : { type: 0, expressName: '乡邮快递', expressNumber: `XY${order.paySn.slice(-10)}` }
    // Below state 30 the spread receives false and adds nothing, so the answer has a route but no
    // carrier fields.
    return { goodsImage: order.line.productImage, routeList: routeOf(order), ...(order.orderState >= 30 && carrier) }
  },
} satisfies Answers<typeof calls>
