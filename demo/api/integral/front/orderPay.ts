import type * as calls from '@/api/integral/front/orderPay'
import { custodyPayInfo, doPay, METHODS, payInfo } from '../../../areas/payment/payment'
import { keepPointsTime } from '../../../areas/points/orders'
import type { Answers } from '../../../core'

export default {
  'GET v3/integral/front/integral/orderPay/lcgPayInfo': custodyPayInfo,
  'POST v3/integral/front/integral/orderPay/doPay': (call) => {
    keepPointsTime(call.world)
    return doPay(call, call.member())
  },
  'GET v3/integral/front/integral/orderPay/payInfo': (call) => {
    keepPointsTime(call.world)
    // Omits `payFrom`, so that an order for points only is refused as already paid. The app then opens the order list.
    return payInfo({ ...call, data: { paySn: call.data.paySn } }, call.member())
  },
  'GET v3/integral/front/integral/orderPay/payMethod': ({ member }) =>
    member() && ['wx', 'alipay', 'balance'].map((payMethod) => ({ payMethod, ...METHODS[payMethod] })),
  'GET v3/integral/front/integral/orderPay/payPwdCheck': ({ member }) => member().payPwd !== '',
} satisfies Answers<typeof calls>
