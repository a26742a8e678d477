/*
 * Names the payment methods on offer and takes the payment of a member's joining fee.
 */
import type * as calls from '@/api/seller/seller/pay'
import { doPay, settle } from '../../../areas/payment/payment'
import { FEE } from '../../../areas/seller/settlement/applications'
import { refuse, type Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/pay/payMethod': () => [
    { payMethod: 'wx', payMethodName: '微信支付', payType: 'APP' },
    { payMethod: 'alipay', payMethodName: '支付宝', payType: 'APP' },
  ],
  'POST v3/seller/seller/mobile/pay/registerPay': (call) => {
    const { world, data } = call
    const member = call.member()
    // Purpose, paySn and member must all match, so the number of another member's payment is
    // refused as unknown.
    const fee =
      world.payments.find(
        (one) => one.purpose === FEE && one.paySn === data.paySn && one.memberId === member.memberId,
      ) ?? refuse(255, '支付单不存在')
    if (fee.paid) refuse(255, '入驻费已支付，请勿重复支付')
    // A fee of 0 needs no payment step and is settled at once; any other amount goes through
    // doPay.
    return fee.amount ? doPay(call, member) : settle(world, fee, '')
  },
} satisfies Answers<typeof calls>
