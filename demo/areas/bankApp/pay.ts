import { cents, refuse, yuan, type Call } from '../../core'
import type { Payment } from '../payment/records'

const SELLER_CODE = '105000000000001'

/** Returns the data with which the bank's app takes a payment. Its report later names the payment by `tradeNo`. */
export function bankTrade({ world, data }: Call, payment: Payment) {
  if (!data.userId) refuse(255, '未获取到建行用户信息，请重新登录')
  if (payment.closed) refuse(255, '订单已关闭，无法继续支付')
  if (payment.paid) refuse(267, '该订单已支付')
  const tradeNo = world.newSn()
  payment.trades.push({ tradeNo, payMethod: 'ccb', state: 'open' })
  return {
    sellerCode: SELLER_CODE,
    payData: String(new URLSearchParams({ sellerCode: SELLER_CODE, tradeNo, total: yuan(cents(payment.amount)) })),
    paySn: payment.paySn,
    orderSn: payment.orderSns.join() || payment.paySn,
  }
}
