import { cents, refuse, timeOf, timeText, yuan } from '../../core'
import type { World } from '../../world'
import { storeOf } from '../goods/find'
import { freightTo } from '../goods/goods'
import { openPayment } from '../payment/payment'
import type { Address } from '../address/records'
import { refundOrder } from './orders'
import type { Gift, Order } from './records'

/** Returns an order's gift (礼品). Refuses unless the order is paid and the gift is in one of `states`. */
export function giftOf({ gift, orderState }: Order, ...states: number[]) {
  if (!gift || orderState !== 20 || !states.includes(gift.giftState)) refuse(255, '礼品状态已变化，请刷新后再试')
  return gift
}

const HOURS_TO_CLAIM = 24
const HOURS_TO_EXCHANGE = 72

/** Returns the seconds left to claim a gift (领取), or to exchange an opened one (兑换). */
export function secondsLeft({ giftState, giveTime, receiveTime }: Gift) {
  if (giftState !== 2 && giftState !== 3) return 0
  const [since, hours] = giftState === 2 ? [giveTime, HOURS_TO_CLAIM] : [receiveTime, HOURS_TO_EXCHANGE]
  return Math.max(0, Math.round((timeOf(since) - Date.now()) / 1000) + hours * 3600)
}

export const isWaiting = ({ gift, orderState }: Order) => orderState === 20 && [2, 3].includes(gift?.giftState ?? 0)

export function endWait(world: World, order: Order) {
  if (order.gift!.giftState === 2) takeBackGift(order)
  else refundOrder(world, order, '礼品超时未兑换')
}

export function applyGiftDeadlines(world: World) {
  for (const order of world.orders.filter(isWaiting)) if (!secondsLeft(order.gift!)) endWait(world, order)
}

/** Returns a gift's state; 0 while the order is unpaid and after a refund. */
export const giftStateOf = ({ gift, orderState }: Order) => (orderState < 20 ? 0 : (gift?.giftState ?? 0))

export function openGift(order: Order, memberId: number) {
  const { gift } = order
  if (order.memberId === memberId) refuse(255, '不能领取自己送出的礼品')
  if (giftStateOf(order) < 2) refuse(255, '礼品已失效')
  if (gift!.receiveMemberId) refuse(255, '礼品已被领取')
  Object.assign(gift!, { giftState: 3, receiveMemberId: memberId, receiveTime: timeText() })
}

export function giveGift(order: Order) {
  giftOf(order, 1, 2, 3, 4, 5)
  if (order.gift?.giftState === 1) Object.assign(order.gift, { giftState: 2, giveTime: timeText() })
}

export function takeBackGift(order: Order) {
  Object.assign(giftOf(order, 2, 3), { giftState: 1, receiveMemberId: 0, giveTime: '', receiveTime: '' })
}

/** Exchanges a gift (兑换): sets the receiver's address. If that costs freight, the giver has to pay it next. */
export function exchangeGift(world: World, order: Order, receiveMemberId: number, address?: Address) {
  const gift = giftOf(order, 1, 2, 3)
  const now = timeText()
  order.address = address ?? world.addresses.find((one) => one.memberId === receiveMemberId)
  const giftState = freightOf(world, order) ? 4 : 5
  Object.assign(gift, {
    giftState,
    receiveMemberId,
    giveTime: gift.giveTime || now,
    receiveTime: gift.receiveTime || now,
    exchangeTime: now,
  })
}

export function freightOf(world: World, order: Order) {
  const { freeFreightFrom } = storeOf(world, order.storeId)!
  const goods = world.goods.find((one) => one.goodsId === order.lines[0].goodsId)!
  return freeFreightFrom && order.goodsAmount >= freeFreightFrom
    ? 0
    : freightTo(world, goods, String(order.address?.cityCode ?? ''))
}

/** Returns the freight that the giver has to pay, with the order's earlier payments. Opens a payment if needed. */
export function giftFreight(world: World, order: Order) {
  giftOf(order, 4)
  const expressFee = freightOf(world, order)
  const { orderSn, paySn, memberId } = order
  if (!world.payments.some((one) => one.giftId === orderSn)) {
    openPayment(world, [], { paySn, memberId, amount: expressFee, orderSns: [orderSn], giftId: orderSn })
  }
  const before = world.payments.filter((one) => one.paid && one.orderSns.includes(orderSn))
  return {
    expressFee: yuan(cents(expressFee)),
    giftId: orderSn,
    orderPayVOList: before.map((one) => ({
      // If the payment covers several orders, shows only the amount of this order.
      payAmount: yuan(cents(one.orderSns.length > 1 ? order.actualPayment : one.amount)),
      paymentName: order.paymentName,
      callbackTime: one.payTime,
    })),
  }
}
