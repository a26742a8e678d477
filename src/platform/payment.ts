import { Cancelled, service, unavailable } from './shell'

export { Cancelled }

export interface PaymentOrder {
  provider: 'wxpay' | 'alipay' | 'paypal'
  /** The payment answer's record or text, as the backend gave it. */
  orderInfo: unknown
}

interface Payment {
  /** Resolves once the payment app reports success; rejects with Cancelled, or with the `msg` of its refusal. */
  pay(order: PaymentOrder): Promise<void>
}

export const { pay } = service<Payment>('payment', {
  pay: async () => unavailable('请在手机 App 中完成支付'),
})
