/*
 * Answers a seller's calls for the payment methods, which are fixed, and for their own shop.
 */
import { refuse, type Routes } from '../core'

export default {
  'GET mobile/pay/payMethod': () => [
    { payMethod: 'wx', payMethodName: '微信支付', payType: 'APP' },
    { payMethod: 'alipay', payMethodName: '支付宝', payType: 'APP' },
  ],
  'GET mobile/store/detail': ({ world, member }) => {
    // The shop follows from the signed-in member, not from the query.
    const { storeId } = member()
    return world.stores.find((store) => store.storeId === storeId) ?? refuse(267, '您还没有开通网店')
  },
} satisfies Routes
