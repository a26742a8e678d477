/*
 * Serves the cashier: it offers payment methods, reports on a payment, takes the money and shows
 * the result. `pay` and the `payInfo` route apply the order deadlines before they look at the
 * payment, so that an order past its time is not treated as open. Orders that were paid together
 * are found by their shared `paySn`.
 */
import type * as calls from '@/api/business/front/orderPay'
import { applyOrderDeadlines, closeLateJoin } from '../../../areas/order/orders'
import { ownOrder, ownOrders } from '../../../areas/order/own'
import { custodyPayInfo, doPay, METHODS, payInfo } from '../../../areas/payment/payment'
import { RECHARGE_METHODS } from '../../../areas/wallet/recharge'
import { refuse, sameId, timeText, type Answers, type Call } from '../../../core'

/**
 * Used for orders and for gift freight alike. Both deadline steps must come before `doPay`, which
 * would otherwise work with outdated orders.
 */
const pay = (call: Call) => {
  applyOrderDeadlines(call.world)
  closeLateJoin(call.world, call.data.paySn)
  return doPay(call, call.member())
}

export default {
  'GET v3/business/front/orderPay/payMethod': ({ world, member, data }) => {
    member()
    // Type 2 is a recharge. With a `paySn`, the request comes from the cashier of an order instead.
    const offered = data.type === '2' && !data.paySn ? RECHARGE_METHODS : world.settings.pay_methods.split(',')
    // A method that is missing from `METHODS` is still listed, with nothing but its name.
    return offered.map((payMethod) => ({ payMethod, ...METHODS[payMethod] }))
  },
  'GET v3/business/front/orderPay/payInfo': (call) => {
    applyOrderDeadlines(call.world)
    return payInfo(call, call.member())
  },
  'GET v3/business/front/orderPay/checkConstructToPay': (call) => ({
    ...payInfo(call, call.member()),
    payChannelType: 2,
  }),
  'GET v3/business/front/orderPay/lcgPayInfo': custodyPayInfo,
  'GET v3/business/front/orderPay/payPwdCheck': ({ member }) => member().payPwd !== '',
  'POST v3/business/front/orderPay/doPay': pay,
  'POST v3/business/front/orderPay/payExpressFee': pay,
  'GET v3/business/front/orderPay/checkRedPacketExpired': (call) => {
    // One expired packet is enough for a positive answer. A packet that ends at this very moment
    // already counts as expired.
    const used = ownOrder(call).redPackets.map((one) => one.redPacketId)
    return {
      expired: call.world.redPackets.some((one) => used.includes(one.redPacketId) && one.validEndTime <= timeText()),
    }
  },
  'GET v3/business/front/orderPay/paySuccess': (call) => {
    const orders = ownOrders(call).filter((order) => sameId(order.paySn, call.data.paySn))
    if (!orders.length) refuse(255, '订单不存在')
    // The first order stands for the whole payment. Its number is given as the gift id too, and
    // `createTime` is the key that `openGift` asks for.
    const [{ orderSn, createTime }] = orders
    return { orderCount: orders.length, orderSn, orderGiftId: orderSn, createTime }
  },
} satisfies Answers<typeof calls>
