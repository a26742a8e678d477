import { cents, DAY, MINUTE, refuse, sameId, timeOf, timeText } from '../../core'
import type { World } from '../../world'
import { balanceLines } from '../checkout/checkout'
import { dueOf, priceOrder } from '../checkout/pricing'
import { productOf } from '../goods/find'
import { usualDelivery } from '../logistics/logistics'
import { changePoints } from '../points/log'
import { TEAM_CLOSED, teamToJoin } from '../promotion/promotions'
import type { LadderGroup, Team } from '../promotion/records'
import { activityOfOrder, balanceWindow, isStaged, stagePrices } from '../promotion/stages'
import { BALANCE, changeBalance } from '../wallet/balance'
import { returnPacket } from '../wallet/packets'
import { addLog, moveStock } from './newOrder'
import { GROUP_BUY, stage, type Delivery, type Order } from './records'

const yuan = (amount: number) => amount / 100

/** Puts the buyer into the chosen pin group (拼团), or into a new one. */
function joinTeam(world: World, order: Order) {
  const activity = activityOfOrder(world, order)
  if (activity?.promotionType !== 102) return
  let team = teamToJoin(activity, order.spellTeamId)
  if (!team) {
    team = {
      spellTeamId: world.newId(),
      memberIds: [],
      endTime: timeText(Date.now() + activity.cycle * 60 * MINUTE),
      state: 1,
    }
    activity.teams.push(team)
  }
  team.memberIds.push(order.memberId)
  if (team.memberIds.length >= activity.requiredNum) team.state = 2
  order.spellTeamId = team.spellTeamId
}

/** Returns the pin group that an order is waiting for; `undefined` once the group is complete. */
export function openTeam(world: World, order: Order) {
  const activity = order.orderType === GROUP_BUY ? activityOfOrder(world, order) : undefined
  return activity?.promotionType === 102
    ? activity.teams.find((one) => one.spellTeamId === order.spellTeamId && one.state === 1)
    : undefined
}

/** Returns the balance (尾款) of an order whose deposit is paid. `actualPayment` includes the freight. */
function balanceDue(world: World, order: Order) {
  const options = { cityCode: String(order.address?.cityCode ?? ''), noFreight: !!order.gift }
  const [own] = priceOrder(world, balanceLines(world, order), [], options).stores
  const isSent = order.userDeliveryType === 1
  return { expressFee: isSent ? own.expressFee / 100 : 0, actualPayment: dueOf(own, isSent) / 100 }
}

/** Updates the balances in a ladder group (阶梯团): each new buyer may lower the price for all. */
function followLevel(world: World, activity: LadderGroup) {
  for (const order of world.orders) {
    if (order.promotionId !== activity.promotionId || order.orderSubState !== stage.BALANCE_DUE) continue
    const [{ shownPrice = 0, number }] = balanceLines(world, order)
    order.lines[0].productShowPrice = yuan(shownPrice)
    Object.assign(order, { goodsAmount: yuan(shownPrice * number), ...balanceDue(world, order) })
  }
}

export function payOrder(world: World, order: Order, paymentName: string, at = Date.now()) {
  if (order.orderState !== 10) return
  const activity = activityOfOrder(world, order)
  const time = timeText(at)
  Object.assign(order, { paymentName, payTime: time, tradeSn: world.newSn() })
  if (order.orderSubState === stage.DEPOSIT_DUE && isStaged(activity)) {
    if (activity.promotionType === 105) activity.joinedNum += 1
    const [{ productId, productNum }] = order.lines
    const { expand, deposit } = stagePrices(activity, productOf(world, productId)!.product)
    Object.assign(order, {
      orderSubState: stage.BALANCE_DUE,
      deposit: order.actualPayment,
      // A deposit may count for more than was paid. The difference is a discount.
      fullDiscountAmount: yuan((expand - deposit) * productNum),
      ...balanceDue(world, order),
      cancelTime: activity.remainEndTime,
    })
    addLog(order, 102, '定金支付成功', time)
    if (activity.promotionType === 105) followLevel(world, activity)
    return
  }
  order.orderState = 20
  order.actualPayment = yuan(cents(order.deposit) + cents(order.actualPayment))
  if (order.orderSubState) {
    order.orderSubState = stage.PAID
    order.lines[0].paidAmount = yuan(cents(order.actualPayment) - cents(order.expressFee))
  }
  if (order.orderType === GROUP_BUY) joinTeam(world, order)
  for (const line of order.lines) productOf(world, line.productId)!.goods.sales += line.productNum
  addLog(order, 20, '付款成功', time)
  world.announce('order-paid', order, at)
}

export function shipOrder(world: World, order: Order, at = Date.now(), delivery?: Delivery) {
  if (order.orderState !== 20 || (order.gift && order.gift.giftState < 5)) return false
  // Shipping completes a pin group that still lacks members.
  const team = openTeam(world, order)
  if (team) team.state = 2
  Object.assign(order, {
    orderState: 30,
    confirmed: true,
    deliverTime: timeText(at),
    autoReceiveTime: timeText(at + 10 * DAY),
    delivery: delivery ?? usualDelivery(world, order),
    booking: undefined,
  })
  addLog(order, 30, '网店已发货', order.deliverTime)
  world.announce('order-shipped', order, at)
  return true
}

export function receiveOrder(world: World, order: Order, at = Date.now()) {
  if (order.orderState !== 30) refuse(255, '订单状态已变化，请刷新后再试')
  order.orderState = 40
  order.receiveTime = timeText(at)
  addLog(order, 40, '确认收货', order.receiveTime)
  world.announce('order-received', order, at)
}

export function extendReceipt(order: Order) {
  if (order.orderState !== 30) refuse(255, '订单状态已变化，请刷新后再试')
  if (order.delayDays) refuse(255, '每笔订单只能延长一次')
  order.delayDays = 3
  order.autoReceiveTime = timeText(timeOf(order.autoReceiveTime) + 3 * DAY)
  addLog(order, 30, '会员延长收货')
}

/** Gives back the coupons and points that an order used. */
export function releaseDiscounts(world: World, order: Order) {
  changePoints(world, order.memberId, order.integral, {
    typeDesc: '订单退回',
    description: `订单${order.orderSn}退回积分`,
  })
  order.integral = 0
  // Orders submitted together share a platform coupon. It comes back when the last of them is cancelled.
  const others = world.orders.some((one) => one !== order && one.parentSn === order.parentSn && one.orderState > 0)
  for (const coupon of world.memberCoupons) {
    const isShops = world.coupons.find((one) => one.couponId === coupon.couponId)?.storeId === order.storeId
    if (coupon.orderSn === order.parentSn && (isShops || !others)) Object.assign(coupon, { useState: 1, orderSn: '' })
  }
}

/** Gives back the stock, coupons, points and red packets of a cancelled order, but no money. */
function release(world: World, order: Order) {
  moveStock(world, order, 1)
  releaseDiscounts(world, order)
  for (const { redPacketId, amount } of order.redPackets) {
    const packet = world.redPackets.find((one) => one.redPacketId === redPacketId)
    if (packet) returnPacket(world, packet, amount)
  }
}

/** Pays an order's money back to the balance. Refunds to payment apps only appear in the order's log. */
function payBack(world: World, order: Order) {
  for (const payment of world.payments.filter(
    (one) => one.paid && !one.giftId && one.orderSns.includes(order.orderSn),
  )) {
    const amount = payment.orderSns.length > 1 ? order.actualPayment : payment.amount
    if (payment.payMethod === 'balance')
      changeBalance(world, order.memberId, amount, {
        type: BALANCE.refund,
        description: `订单退款，订单号${order.orderSn}`,
      })
  }
}

/** Cancels an unpaid order. The shop keeps a paid deposit, unless its ladder group returns deposits. */
export function cancelOrder(world: World, order: Order, refuseReason: string, at = Date.now()) {
  if (order.orderState !== 10) refuse(255, '订单状态已变化，请刷新后再试')
  Object.assign(order, { orderState: 0, refuseReason })
  release(world, order)
  for (const payment of world.payments) if (payment.paySn === order.paySn && !payment.paid) payment.closed = true
  const activity = activityOfOrder(world, order)
  const returnsDeposit = !!order.deposit && activity?.promotionType === 105 && activity.isRefundDeposit
  if (returnsDeposit) payBack(world, order)
  const refund = returnsDeposit ? `，已退还定金¥${order.deposit.toFixed(2)}` : ''
  addLog(order, 0, `取消订单：${refuseReason}${refund}`, timeText(at))
  world.announce('order-cancelled', order, at)
}

/** Cancels a paid order and refunds it. */
export function refundOrder(world: World, order: Order, refuseReason: string) {
  if (order.orderState !== 20) refuse(255, '订单状态已变化，请刷新后再试')
  Object.assign(order, { orderState: 0, refuseReason })
  release(world, order)
  payBack(world, order)
  addLog(order, 0, `${refuseReason}，已退款¥${order.actualPayment.toFixed(2)}`)
  world.announce('order-refunded', order)
}

export function failTeam(world: World, team: Team) {
  team.state = 3
  for (const order of world.orders)
    if (order.spellTeamId === team.spellTeamId && order.orderState === 20) refundOrder(world, order, '拼团未成功')
}

/** Cancels an unpaid order if its pin group has ended or filled up. Called before each new payment. */
export function closeLateJoin(world: World, paySn: unknown) {
  for (const order of world.orders) {
    if (order.orderState !== 10 || !order.spellTeamId || !sameId(order.paySn, paySn)) continue
    if (!teamToJoin(activityOfOrder(world, order), order.spellTeamId)) cancelOrder(world, order, TEAM_CLOSED)
  }
}

/** Applies the deadlines that have passed: cancels unpaid orders, receives shipped ones, ends open pin groups. */
export function applyOrderDeadlines(world: World) {
  const now = timeText()
  for (const order of world.orders) {
    if (order.orderState === 10 && order.cancelTime <= now) cancelOrder(world, order, '支付超时，系统自动取消')
    if (order.orderState === 30 && order.autoReceiveTime <= now) receiveOrder(world, order)
  }
  for (const pin of world.activities.filter((one) => one.promotionType === 102)) {
    for (const team of pin.teams.filter(({ state, endTime }) => state === 1 && endTime <= now)) {
      if (pin.isSimulateGroup) team.state = 2
      else failTeam(world, team)
    }
  }
}

export const isBalanceOpen = (world: World, order: Order) => {
  const activity = activityOfOrder(world, order)
  return (
    order.orderState === 10 &&
    order.orderSubState === stage.BALANCE_DUE &&
    isStaged(activity) &&
    balanceWindow(activity).isOpen
  )
}
