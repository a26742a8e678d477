/*
 * Fills the lists of orders and visited products beside a chat, for the member and for the seller.
 * Both sides share orderPage and footprintPage and differ in which records they pass in. The
 * member may narrow the lists to one shop, while the seller is held to the shop's own orders and
 * goods.
 */
import type * as calls from '@/api/helpdesk/sideLists'
import type { Member } from '../../areas/account/records'
import { productOf } from '../../areas/goods/find'
import { priceNow } from '../../areas/goods/goods'
import { originOf, ownOrders } from '../../areas/order/own'
import type { Order } from '../../areas/order/records'
import { orderRow } from '../../areas/order/views'
import { shopRows } from '../../areas/shop/own'
import { paged, sameId, type Answers, type Call } from '../../core'

/**
 * A storeId that is missing, 0 or not a number stands for any shop.
 */
const isAt = (storeId: unknown, row: { storeId: number }) => !Number(storeId) || sameId(row.storeId, storeId)

function orderPage(call: Call, orders: Order[]) {
  // Sorting works on a copy, because sort would otherwise reorder the array that the caller passed
  // in.
  const rows = [...orders]
    .sort((a, b) => b.createTime.localeCompare(a.createTime))
    .map((order) => {
      const { orderSn, orderState, orderStateValue, orderProductListVOList } = orderRow(
        call.world,
        order,
        originOf(call),
      )
      const { createTime } = order
      return { orderSn, createTime, orderState, orderStateValue, orderProductList: orderProductListVOList }
    })
  return paged(call, rows)
}

function footprintPage(call: Call, member: Member | undefined, storeId: unknown) {
  // Visits to products that can no longer be found, or that belong to another shop, add no row.
  // The price is worked out now and is not the one at the time of the visit. Without a member the
  // page is empty.
  const rows = (member?.lookLogs ?? []).flatMap(({ productId }) => {
    const found = productOf(call.world, productId)
    if (!found || !isAt(storeId, found.goods)) return []
    const { goodsName, mainImage } = found.goods
    return [{ productId, goodsName, goodsImage: mainImage, productPrice: priceNow(call.world, found.product) }]
  })
  return paged(call, rows)
}

export default {
  'GET v3/business/front/orderInfo/myOrders': (call) => {
    const { storeId, orderSn = '' } = call.data
    return orderPage(
      call,
      ownOrders(call).filter((order) => isAt(storeId, order) && order.orderSn.includes(orderSn)),
    )
  },
  'GET v3/member/front/productLookLog/myFootprint': (call) => footprintPage(call, call.member(), call.data.storeId),
  // In a chat with the platform (`admin`), the shop can choose any of its orders.
  'GET v3/business/seller/mobile/orderInfo/userOrders': (call) => {
    const { chatRole, chatUserId } = call.data
    // The shop's orders are picked first, so even the 'admin' role shows no order of another shop.
    const own = shopRows(call, call.world.orders)
    return orderPage(
      call,
      own.filter((order) => chatRole === 'admin' || sameId(order.memberId, chatUserId)),
    )
  },
  'GET v3/member/seller/mobile/productLook/userFootprint': (call) => {
    const member = call.world.members.find((one) => sameId(one.memberId, call.data.memberId))
    // The store comes from the seller's account and not from the request, so visits to other shops
    // stay out of the list.
    return footprintPage(call, member, call.seller().storeId)
  },
} satisfies Answers<typeof calls>
