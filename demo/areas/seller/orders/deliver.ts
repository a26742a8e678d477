/*
 * Ships a seller's orders and follows the platform courier. `deliver` checks an order and sends it
 * at once, except with a platform courier, where it only leaves a booking that `payCourier` later
 * turns into the delivery. From then on `reportStatus` appends to the delivery's reports, and
 * `cancelCourier` and `confirmCourier` decide by the latest status whether the shipment is undone
 * or has arrived. Checks come before changes, so a refused call leaves the order as it was.
 */
import type { SellerDelivery } from '@/api/business/seller/logistics'
import { MINUTE, refuse, timeText } from '../../../core'
import type { World } from '../../../world'
import { storeOf } from '../../goods/find'
import { ARRIVED, tracksOf } from '../../logistics/logistics'
import { receiveOrder, shipOrder } from '../../order/orders'
import type { Delivery, Order } from '../../order/records'
import { mayDeliver } from './views'

const PAY_MS = 15 * MINUTE
const CHANGED = '订单状态已变化，请刷新后再试'
/**
 * Courier statuses that let `confirmCourier` report the arrival; those in `RETURNED` make it undo
 * the shipment.
 */
const DELIVERED = [22, 23, 24, 30, 44, 46, 51, 52, 53]
const RETURNED = [34, 35, 36, 43, 45, 47, 55, 56]

export const CARGO = [
  { id: 1, specName: '小件', weight: 5, volumeLong: 40, volumeWide: 30, volumeHigh: 30 },
  { id: 2, specName: '中件', weight: 20, volumeLong: 60, volumeWide: 50, volumeHigh: 40 },
  { id: 3, specName: '大件', weight: 50, volumeLong: 120, volumeWide: 80, volumeHigh: 60 },
]

const isTime = (text = '') => /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(text)

/**
 * The result is only truthy or falsy. A carrier must be bound to the order's own shop, a store
 * pick-up needs one entry per order line, and an unknown style is incomplete.
 */
function isComplete(world: World, order: Order, sent: Delivery) {
  const { storeId } = order
  switch (sent.logisticStyle) {
    case 'logistics':
      return (
        sent.expressNumber &&
        world.boundCarriers.some((one) => one.storeId === storeId && one.expressId === sent.expressId)
      )
    case 'seller_self':
      return sent.name && sent.telPhone
    case 'pick_up_store':
      return sent.orderProductList?.length === order.lines.length
    case 'platform':
      return Number(sent.payAmount) >= 1 && isTime(sent.expectPickUpTime) && isTime(sent.expectArriveTime)
    default:
      return sent.logisticStyle === 'no_need_logistics'
  }
}

function send(world: World, order: Order, delivery: Delivery, at = Date.now()) {
  if (order.orderState === 20) return void shipOrder(world, order, at, delivery)
  // An order that is already shipped keeps its state and only gets the new delivery. Clearing the
  // booking prevents a second payment.
  Object.assign(order, { delivery, booking: undefined, deliverTime: timeText(at) })
}

function mustBeDeliverable(world: World, order: Order) {
  if (storeOf(world, order.storeId)!.webStoreType === 3) refuse(255, '联盟网店不能发货')
  if (![20, 30].includes(order.orderState) || !mayDeliver(world, order)) refuse(255, '当前订单不能发货')
}

/** Ships an order. A platform courier must be paid first: this only books one, and returns the booking's number. */
export function deliver(world: World, order: Order, { orderSn: _orderSn, deliverMold, ...sent }: SellerDelivery) {
  mustBeDeliverable(world, order)
  if (!isComplete(world, order, sent)) refuse(255, '发货信息不完整')
  // `deliverMold` must be 1 exactly when `isVirtualGoods` is 5, and any non-zero value needs a
  // confirmed order.
  if ((order.isVirtualGoods === 5) !== (deliverMold === 1) || (deliverMold && !order.confirmed)) refuse(255, CHANGED)
  if (sent.logisticStyle === 'platform') {
    // Booking again keeps the number, so a payment already prepared for it still finds this order,
    // but the time to pay starts anew.
    const expressNumber = order.booking?.delivery.expressNumber ?? `PS${world.newSn()}`
    order.booking = { delivery: { ...sent, expressNumber }, payUntil: Date.now() + PAY_MS, polls: 0 }
    return expressNumber
  }
  send(world, order, sent)
  if (deliverMold) receiveOrder(world, order)
}

export const withCourier = (orders: Order[], number: unknown) =>
  orders.find(({ booking, delivery }) =>
    [booking?.delivery, delivery].some((one) => one?.expressNumber === String(number)),
  ) ?? refuse(255, '配送单不存在')

export const isUnpaid = ({ booking }: Order, number: unknown) => booking?.delivery.expressNumber === number

export function payCourier(world: World, order: Order, at = Date.now()) {
  // Checked again, because the order may have changed between booking and payment.
  mustBeDeliverable(world, order)
  const { delivery } = order.booking ?? refuse(255, '配送单已支付')
  send(world, order, { ...delivery, reports: [{ status: 10, time: timeText(at) }] }, at)
}

export function reportStatus({ delivery }: Order, status: number, at = Date.now()) {
  if (!delivery) refuse(255, '订单还未发货')
  delivery.reports = [...(delivery.reports ?? []), { status, time: timeText(at) }]
}

/**
 * 0 is in neither status list and is not 10, so an order without tracks can be neither cancelled
 * nor confirmed.
 */
const statusOf = (order: Order) => (order.orderState === 30 && tracksOf(order).at(-1)?.logisticStatus) || 0

function takeBack(order: Order) {
  Object.assign(order, {
    orderState: 20,
    delivery: undefined,
    booking: undefined,
    deliverTime: '',
    autoReceiveTime: '',
  })
  // Drops the log entry of the undone shipment, so that shipping again does not leave two.
  order.orderLogs = order.orderLogs.filter(({ orderStateLog }) => orderStateLog !== 30)
}

export function cancelCourier(order: Order) {
  // 10 is the status `payCourier` starts with, so cancelling ends once the courier reports another
  // one.
  if (order.delivery?.logisticStyle !== 'platform' || statusOf(order) !== 10) refuse(255, '骑手已接单，不能取消')
  takeBack(order)
}

export function confirmCourier(order: Order) {
  if (RETURNED.includes(statusOf(order))) return takeBack(order)
  if (!DELIVERED.includes(statusOf(order))) refuse(255, CHANGED)
  reportStatus(order, ARRIVED)
}
