import { cents, refuse, timeText, yuan } from '../../core'
import type { World } from '../../world'
import { storeOf } from '../goods/find'
import { freightTo } from '../goods/goods'
import { openPayment } from '../payment/payment'
import type { Order } from './records'

/** The order as a gift that is still under way. */
export function giftOf({ gift, orderState }: Order, ...states: number[]) {
  if (!gift || orderState !== 20 || !states.includes(gift.giftState)) refuse(255, '礼品状态已变化，请刷新后再试')
  return gift
}

export function giveGift(order: Order) {
  if (order.gift?.giftState === 1) Object.assign(order.gift, { giftState: 2, giveTime: timeText() })
}

export function takeBackGift(order: Order) {
  Object.assign(giftOf(order, 2, 3), { giftState: 1, receiveMemberId: 0, giveTime: '', receiveTime: '' })
}

/** The friend opens the gift and has it sent to his own address; the giver then owes the freight, if there is any. */
export function exchangeGift(world: World, order: Order, receiveMemberId: number) {
  const gift = giftOf(order, 1, 2, 3)
  const now = timeText()
  order.address = world.addresses.find((one) => one.memberId === receiveMemberId)
  const giftState = freightOf(world, order) ? 4 : 5
  Object.assign(gift, {
    giftState,
    receiveMemberId,
    giveTime: gift.giveTime || now,
    receiveTime: now,
    exchangeTime: now,
  })
}

function freightOf(world: World, order: Order) {
  const { freeFreightFrom } = storeOf(world, order.storeId)!
  const goods = world.goods.find((one) => one.goodsId === order.lines[0].goodsId)!
  return freeFreightFrom && order.goodsAmount >= freeFreightFrom
    ? 0
    : freightTo(world, goods, String(order.address?.cityCode ?? ''))
}

/** The freight that the giver still owes, and what he paid before. */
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
      payAmount: yuan(cents(one.amount)),
      paymentName: order.paymentName,
      callbackTime: one.payTime,
    })),
  }
}
