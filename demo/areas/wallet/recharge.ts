/*
 * Takes a recharge from an unpaid row to money in the balance. newRecharge stores the row,
 * payRecharge opens and pays a payment for it, and creditRecharge adds the money once that payment
 * settles. The rechargeSn doubles as the paySn, which is how the settled payment finds its row.
 */
import { cents, refuse, timeText, type Call } from '../../core'
import type { World } from '../../world'
import { doPay, METHODS, openPayment } from '../payment/payment'
import type { Payment } from '../payment/records'
import { BALANCE, changeBalance } from './balance'
import type { Recharge } from './records'

export const RECHARGE_METHODS = ['wx', 'alipay']
const PURPOSE = 'recharge'
const MAX = 5000

/**
 * Runs both on creating and on paying, as the setting or the chosen method can differ between the
 * two calls.
 */
function checkOffer({ world, data }: Call) {
  if (world.settings.recharge_is_enable !== '1') refuse(255, '充值功能暂未开放')
  if (!RECHARGE_METHODS.includes(data.payMethod)) refuse(255, '请选择充值方式')
}

export function payRecharge(call: Call, { rechargeSn: paySn, memberId, payAmount: amount, payState }: Recharge) {
  checkOffer(call)
  if (payState !== 1) refuse(255, '该充值单已支付')
  // A repeated attempt reuses the payment already opened under this number.
  if (!call.world.payments.some((one) => one.paySn === paySn))
    openPayment(call.world, [], { paySn, memberId, amount, purpose: PURPOSE, title: '余额充值' })
  return doPay({ ...call, data: { paySn, payMethod: call.data.payMethod } }, call.member()) ?? null
}

export function newRecharge(call: Call) {
  const { memberId } = call.member()
  checkOffer(call)
  const amount = cents(call.data.amount)
  // The negated comparison also refuses NaN, which would pass a plain amount <= 0.
  if (!(amount > 0)) refuse(255, '充值金额不正确')
  if (amount > cents(MAX)) refuse(255, `一次最多充值${MAX}元`)
  const recharge: Recharge = {
    rechargeId: call.world.newId(),
    rechargeSn: call.world.newSn(),
    memberId,
    payAmount: amount / 100,
    payState: 1,
    rechargeName: '',
    tradeSn: '',
    createTime: timeText(),
  }
  call.world.recharges.unshift(recharge)
  return recharge
}

export function creditRecharge(world: World, payment: Payment, at: number) {
  // Payments with another purpose are ignored.
  if (payment.purpose !== PURPOSE) return
  const recharge = world.recharges.find((one) => one.rechargeSn === payment.paySn)
  if (!recharge) return
  recharge.payState = 2
  recharge.rechargeName = METHODS[payment.payMethod].payMethodName
  recharge.tradeSn = payment.trades.find((one) => one.state === 'paid')?.tradeNo ?? ''
  const description = `${recharge.rechargeName}充值，单号${recharge.rechargeSn}`
  changeBalance(world, recharge.memberId, recharge.payAmount, { type: BALANCE.recharge, description }, at)
}
