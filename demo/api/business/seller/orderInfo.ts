/*
 * Lets a seller list, read, cancel, confirm and annotate the shop's orders. Orders are looked up
 * through shopOrder or shopOrders, then shown through the seller views or changed in place.
 * Cancelling and confirming share waitingBooking, so both need an order that still awaits the
 * shop's answer.
 */
import type * as calls from '@/api/business/seller/orderInfo'
import { refundOrder } from '../../../areas/order/orders'
import { awaitsShop } from '../../../areas/order/views'
import { equals, holds, shopOrder, shopOrders } from '../../../areas/seller/orders/own'
import { buyerOf, sellerDetail, sellerRow, stateOf } from '../../../areas/seller/orders/views'
import { paged, refuse, say, type Answers, type Call } from '../../../core'

/**
 * Ends the call when the shop's answer is no longer awaited. This is what stops a repeated cancel
 * from paying the refund again.
 */
function waitingBooking(call: Call) {
  const order = shopOrder(call)
  return awaitsShop(order) ? order : refuse(255, '订单状态已变化，请刷新后再试')
}

export default {
  'GET v3/business/seller/mobile/orderInfo/list': (call) => {
    const { world, data } = call
    // Filters orders rather than rows, since some tests need fields of the order itself, such as
    // its lines. The row is built here only for comparison and built again below for the orders
    // that remain.
    const orders = shopOrders(call).filter((order) => {
      const row = sellerRow(world, order)
      const names = order.lines.map(({ goodsName }) => goodsName)
      // An order must pass all the tests. One without an orderType is compared as type 1.
      return (
        equals(data.orderState, stateOf(order)) &&
        (!data.isConfirmOrderState || row.useState === 1) &&
        equals(data.orderType, order.orderType || 1) &&
        holds(data.goodsName, ...names) &&
        holds(data.goodsNameOrOrderSn, order.orderSn, ...names) &&
        holds(data.storeNameLike, row.storeName) &&
        holds(data.liveAuthorMobile, row.liveAuthorMobile) &&
        holds(data.receiverName, row.receiverName) &&
        holds(data.receiverMobile, row.receiverMobile) &&
        holds(data.memberMobile, buyerOf(world, order).memberMobile)
      )
    })
    return paged(
      call,
      orders.map((order) => sellerRow(world, order)),
    )
  },
  'GET v3/business/seller/mobile/orderInfo/detail': (call) => sellerDetail(call.world, shopOrder(call)),
  'POST v3/business/seller/mobile/orderInfo/cancel': (call) => {
    // Arguments are evaluated from left to right, so the order's state is checked before the
    // reason, and refundOrder runs only if both pass. An order already cancelled gets the state
    // message even when the reason is empty too.
    refundOrder(call.world, waitingBooking(call), call.data.cancelReason || refuse(255, '请填写取消原因'))
    return say('订单已取消')
  },
  'POST v3/business/seller/mobile/orderInfo/hotelConfirmOrder': (call) => {
    waitingBooking(call).confirmed = true
    return say('订单已确认')
  },
  'POST v3/business/seller/mobile/orderInfo/remark': (call) => void (shopOrder(call).storeRemark = call.data.remark),
  'GET v3/business/seller/mobile/orderInfo/getLogisticsStyle': (call) => ({
    deliverAddress: shopOrder(call, call.data.orderNo).booking?.delivery ?? refuse(255, '没有待支付的配送单'),
  }),
} satisfies Answers<typeof calls>
