import { Cancelled, service, unavailable } from './shell'

export { Cancelled }

export interface PaymentOrder {
  provider: 'wxpay' | 'alipay' | 'paypal'
  /**
   * "wxpay": the fields of WeChat's payment request (`appid`, `partnerid`, `prepayid`, `noncestr`, `timestamp`,
   * `package`, `sign`). "alipay": the signed order text. "paypal": `clientId`, `environment` ("sandbox" or "live"),
   * `orderId`, `userAction`, `currency`.
   */
  orderInfo: unknown
}

interface Payment {
  /** Resolves once the payment app reports success. Rejects with `Cancelled`, or with the `msg` of its refusal. */
  pay(order: PaymentOrder): Promise<void>
  /** Returns the payment apps that this phone can open: "wxpay", "alipay", "paypal". */
  providers(): Promise<string[]>
}

export const { pay, providers } = service<Payment>('payment', {
  pay: async () => unavailable('请在手机 App 中完成支付'),
  providers: async () => [],
})
