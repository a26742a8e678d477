/*
 * Tells the app whether a draw payment of the member is paid, as 1 or 0.
 */
import type * as calls from '@/api/business/front/drawPay'
import { paymentOf } from '../../../areas/payment/payment'
import type { Answers } from '../../../core'

export default {
  'GET v3/business/front/drawPay/queryPayInfo': ({ world, member, data }) => ({
    apiPayState: paymentOf(world, member(), data).paid ? 1 : 0,
  }),
} satisfies Answers<typeof calls>
