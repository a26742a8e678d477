import type * as calls from '@/api/integral/front/orderPay'
import { custodyPayInfo, doPay } from '../../../areas/payment/payment'
import type { Answers } from '../../../core'

export default {
  'GET v3/integral/front/integral/orderPay/lcgPayInfo': custodyPayInfo,
  'POST v3/integral/front/integral/orderPay/doPay': (call) => doPay(call, call.member()),
} satisfies Answers<typeof calls>
