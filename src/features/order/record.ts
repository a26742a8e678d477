import type { BuyerOrder, OrderProduct, OrderRow, OrderShop } from '@/api/business/front/orderInfo'

/** An order from the order list or from the order page. */
export type Order = OrderRow | BuyerOrder

export const state = { CANCELLED: 0, TO_PAY: 10, PAID: 20, SHIPPED: 30, COMPLETED: 40, CLOSED: 50, AFTER_SALE: 60 }
export const activity = { PIN: 102, PRESALE: 103, SECKILL: 104, LADDER: 105, RED_PACKET: 603 }
export const stage = { DEPOSIT: 101, BALANCE: 102 }
export const gift = { PAID: 1, GIVEN: 2, ACCEPTED: 3, FREIGHT_DUE: 4, COMPLETE: 5 }
const goods = { PHYSICAL: 1, VIRTUAL: 2, BY_AMOUNT: 4, BOOKING: 5 }
export const EVALUATED = 3
/** Value of `userDeliveryType`: the buyer picks the goods up. */
export const PICKUP = 2

/** Whether the order has all details. An order from the list may have `childOrdersVOS`, but it is empty. */
export const isDetail = (order: Order): order is BuyerOrder => !!(order as Partial<BuyerOrder>).childOrdersVOS?.length
export const isGift = ({ giftOrderType }: Order) => giftOrderType === 2
export const isBooking = ({ isVirtualGoods }: Order) => isVirtualGoods === goods.BOOKING
export const isByAmount = ({ isVirtualGoods }: Order) => isVirtualGoods === goods.BY_AMOUNT
export const isPhysical = ({ isVirtualGoods }: Order) => isVirtualGoods === goods.PHYSICAL
/** Whether the goods can be sent to an address: physical ones, except orders by the QR code of a shop's table. */
export const isSent = (order: Order) => isPhysical(order) && !Number(order.isQrCodeOrder)

export const isBalanceOf = (order: Order, type: number) =>
  order.orderType === type && order.orderSubState === stage.BALANCE

/** Returns the goods lines. If the order spans several shops, returns those of the first shop. */
export const linesOf = (order: Order): OrderProduct[] =>
  (isDetail(order) ? order.childOrdersVOS[0]?.orderProductListVOList : order.orderProductListVOList) ?? []

/** Returns a name for the order in dialogs, such as "土鸡蛋 等2种商品". */
export function nameOf(order: Order) {
  const [first, ...others] = linesOf(order)
  return first && `${first.goodsName}${others.length ? ` 等${others.length + 1}种商品` : ''}`
}

/** Returns the shop to show and open: the union shop (对口帮扶馆) that offered the goods, or else the selling shop. */
export const shopOf = ({ storeId, storeName, unionStoreId, unionStoreName }: OrderShop) =>
  Number(unionStoreId) > 0 ? { id: unionStoreId!, name: unionStoreName || storeName } : { id: storeId, name: storeName }
