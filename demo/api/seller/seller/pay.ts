import type * as calls from '@/api/seller/seller/pay'
import type { Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/pay/payMethod': () => [
    { payMethod: 'wx', payMethodName: '微信支付', payType: 'APP' },
    { payMethod: 'alipay', payMethodName: '支付宝', payType: 'APP' },
  ],
} satisfies Answers<typeof calls>
