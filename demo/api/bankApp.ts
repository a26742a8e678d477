/*
 * Answers the sign-in and payment calls that arrive from inside the bank's app. Two payment routes
 * share `payInBank`, which updates orders and points before it looks up the payment, while the
 * draw route goes straight from `drawPayment` to `bankTrade`.
 */
import { bankTrade } from '../areas/bankApp/pay'
import { memberByMobile, signIn } from '../areas/login/signIn'
import { drawPayment } from '../areas/lottery/draws'
import { applyOrderDeadlines, closeLateJoin } from '../areas/order/orders'
import { paymentOf } from '../areas/payment/payment'
import { keepPointsTime } from '../areas/points/orders'
import { refuse, type Call, type Routes } from '../core'

/**
 * The deadline steps run before `paymentOf`, so that the lookup sees the world as they leave it.
 */
function payInBank(call: Call) {
  applyOrderDeadlines(call.world)
  closeLateJoin(call.world, call.data.paySn)
  keepPointsTime(call.world)
  return bankTrade(call, paymentOf(call.world, call.member(), call.data))
}

/* Calls that the app makes inside the bank's app (建行生活). */
export const untyped = {
  'POST v3/frontLogin/oauth/login': (call) => {
    // The digits after the prefix are the mobile number. A malformed code and a number without a
    // member get the same refusal.
    const mobile = /^ccb-(\d+)$/.exec(call.data.code)?.[1] ?? refuse(255, '授权码无效')
    const member = memberByMobile(call.world, mobile) ?? refuse(255, '授权码无效')
    return { ...signIn(call, member), constructBankUid: `CCB${member.memberId}` }
  },
  'POST v3/business/front/orderPay/constructToPay': payInBank,
  'POST v3/integral/front/integral/orderPay/constructToPay': payInBank,
  'POST v3/business/front/drawPay/constructToPay': (call) => bankTrade(call, drawPayment(call)),
} satisfies Routes
