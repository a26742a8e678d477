import { cents, refuse, sameId, timeText, yuan, type Call } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import { payOrder } from '../order/orders'
import type { Order } from '../order/records'
import { TEAM_CLOSED } from '../promotion/promotions'
import { BALANCE, changeBalance } from '../wallet/balance'
import type { Payment } from './records'

export const METHODS: Record<string, { payMethodName: string; payType: string }> = {
  wx: { payMethodName: '微信支付', payType: 'MWEB' },
  alipay: { payMethodName: '支付宝', payType: 'MWEB' },
  balance: { payMethodName: '余额支付', payType: 'BALANCE' },
  unionpay: { payMethodName: '银联支付', payType: 'QUICKPASS' },
  paypal: { payMethodName: 'PayPal', payType: 'MWEB' },
}
const nameOf = (payMethod: string) =>
  METHODS[payMethod]?.payMethodName ?? (payMethod === 'ccb' ? '建行支付' : '无需支付')

/**
 * Adds a payment, for orders that share a `paySn` or for anything else. Other areas call
 * `openPayment(world, [], { memberId, amount, purpose, title })` and `doPay`, and listen to 'payment-settled'.
 */
export function openPayment(world: World, orders: Order[], more: Partial<Payment> = {}): Payment {
  const payment = newPayment(world, orders, more)
  world.payments.push(payment)
  return payment
}

/** Makes a payment without adding it to the world, for seeds. */
export function newPayment(world: World, orders: Order[], more: Partial<Payment>): Payment {
  return {
    paySn: orders[0]?.paySn ?? world.newSn(),
    memberId: orders[0]?.memberId ?? 0,
    amount: orders.reduce((sum, order) => sum + cents(order.actualPayment), 0) / 100,
    purpose: 'orders',
    title: '订单支付',
    dealState: 3,
    asks: 0,
    paid: false,
    payMethod: '',
    payTime: '',
    madeAt: Date.now(),
    orderSns: orders.map((order) => order.orderSn),
    closed: false,
    giftId: '',
    trades: [],
    ...more,
  }
}

/** Marks a payment as paid, together with the orders or the gift's freight that it was for. */
export function settle(world: World, payment: Payment, payMethod: string, at = Date.now()) {
  Object.assign(payment, { paid: true, payMethod, payTime: timeText(at) })
  for (const order of world.orders.filter((one) => payment.orderSns.includes(one.orderSn))) {
    if (!payment.giftId) payOrder(world, order, nameOf(payMethod), at)
    else if (order.gift?.giftState === 4) {
      order.gift.giftState = 5
      order.expressFee = payment.amount
      order.actualPayment = (cents(order.actualPayment) + cents(payment.amount)) / 100
    }
  }
  world.announce('payment-settled', payment, at)
}

export function paymentOf(world: World, member: Member, { paySn, giftId }: Call['data']) {
  return (
    world.payments.find(
      (one) =>
        one.memberId === member.memberId &&
        (giftId ? sameId(one.giftId, giftId) : !one.giftId && sameId(one.paySn, paySn)),
    ) ?? refuse(255, '支付单不存在')
  )
}

/** Keeps a new order "in progress" for the app's first one or two requests, but at most 3 seconds. */
function makeReady(world: World, payment: Payment) {
  payment.asks += 1
  const isEarly = payment.asks <= 1 + (Number(payment.paySn.at(-1)) % 2) && Date.now() - payment.madeAt < 3000
  if (payment.dealState !== 1 || isEarly) return
  payment.dealState = 3
  if (!payment.amount) settle(world, payment, '')
}

function refuseClosed({ orders }: World, { orderSns }: Payment): never {
  const isLateJoin = orders.some((one) => orderSns.includes(one.orderSn) && one.refuseReason === TEAM_CLOSED)
  refuse(267, isLateJoin ? TEAM_CLOSED : '订单已关闭，无法继续支付')
}

export function payInfo({ world, data }: Call, member: Member) {
  const payment = paymentOf(world, member, data)
  if (payment.closed) refuseClosed(world, payment)
  makeReady(world, payment)
  // A free order is paid as soon as it is made, but the page that submitted it (`payFrom` 1) still waits for "ready".
  if (payment.paid && (payment.amount || Number(data.payFrom) !== 1)) refuse(267, '该订单已支付')
  const channel = Number(world.settings.pay_channel_type)
  return {
    paySn: payment.paySn,
    needPay: yuan(cents(payment.amount)),
    orderAmount: yuan(cents(payment.amount)),
    balanceAvailable: yuan(cents(member.balance)),
    paymentCode: 'ONLINE',
    dealState: payment.dealState,
    ...(channel ? { payChannelType: channel } : {}),
  }
}

/** Returns the payment for the pay page of the mini program. */
export function custodyPayInfo(call: Call) {
  const { paySn, needPay } = payInfo(call, call.member())
  return { paySn, needPay, orderSn: paymentOf(call.world, call.member(), call.data).orderSns.join(',') || paySn }
}

function payFromBalance(world: World, member: Member, payment: Payment, payPwd: unknown) {
  const due = cents(payment.amount)
  const isFree = !payPwd && due <= cents(member.freePayAmount)
  if (!isFree && !member.payPwd) refuse(255, '您还未设置支付密码')
  if (!isFree && String(payPwd ?? '') !== member.payPwd) refuse(255, '支付密码错误，请重新输入')
  if (cents(member.balance) < due) refuse(255, '余额不足，请选择其他支付方式')
  changeBalance(world, member.memberId, -payment.amount, {
    type: BALANCE.spent,
    description: `${payment.title}，单号${payment.paySn}`,
  })
  settle(world, payment, 'balance')
}

/** Returns the data that opens the payment app. `payNotice` finds the payment by the trade number in it. */
function walletData(call: Call, payMethod: string, tradeNo: string, payment: Payment) {
  const total = yuan(cents(payment.amount))
  switch (payMethod) {
    case 'wx': {
      const timeStamp = String(Math.floor(Date.now() / 1000))
      if (call.data.payType === 'MINIAPP') {
        const prepaid = `prepay_id=wx${tradeNo}`
        return { timeStamp, nonceStr: tradeNo.slice(-8), package: prepaid, packageValue: prepaid, paySign: 'demo' }
      }
      return {
        appId: 'wxdemo',
        partnerId: '1900000001',
        prepayId: `wx${tradeNo}`,
        nonceStr: tradeNo.slice(-8),
        timeStamp,
        packageValue: 'Sign=WXPay',
        sign: 'demo',
      }
    }
    case 'alipay':
      return new URLSearchParams({
        app_id: 'demo',
        biz_content: JSON.stringify({ out_trade_no: tradeNo, total_amount: total }),
        sign: 'demo',
      }).toString()
    case 'unionpay':
      return {
        package: `http://${call.headers.host}/demo/union-pay?${new URLSearchParams({ tradeNo, total, back: String(call.data.pageRetUrl ?? '') })}`,
      }
    default:
      return null
  }
}

/** Pays from the balance at once, or starts a payment in a payment app, which reports to `payNotice` later. */
export function doPay(call: Call, member: Member) {
  const { world, data } = call
  const payment = paymentOf(world, member, data)
  if (payment.closed) refuseClosed(world, payment)
  makeReady(world, payment)
  if (payment.dealState !== 3)
    refuse(255, payment.dealState === 2 ? '订单提交失败，请重新下单' : '订单处理中，请稍后再试')
  if (payment.paid) refuse(267, '该订单已支付')
  if (!METHODS[data.payMethod]) refuse(255, '请选择支付方式')
  if (data.payMethod === 'balance') return payFromBalance(world, member, payment, data.payPwd)
  const tradeNo = world.newSn()
  payment.trades.push({ tradeNo, payMethod: data.payMethod, state: 'open' })
  return {
    actionType: null,
    payData: walletData(call, data.payMethod, tradeNo, payment),
    orderId: data.payMethod === 'paypal' ? `PAYID-${tradeNo}` : null,
  }
}

/** Handles a payment app's report. Money for an order that is closed or already paid is returned. */
export function payNotice(world: World, given: unknown, isPaid: boolean) {
  const text = JSON.stringify(given)
  for (const payment of world.payments) {
    const trade = payment.trades.find((one) => text.includes(one.tradeNo))
    if (!trade) continue
    // A payment app may report twice, and the buyer may try a refused payment again.
    if (trade.state === 'open' || trade.state === 'refused') {
      if (!isPaid) trade.state = 'refused'
      else if (payment.paid || payment.closed) trade.state = 'returned'
      else {
        trade.state = 'paid'
        settle(world, payment, trade.payMethod)
      }
    }
    return { paySn: payment.paySn, state: trade.state }
  }
  refuse(255, '没有这笔支付')
}
