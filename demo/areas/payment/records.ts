export interface Payment {
  paySn: string
  memberId: number
  amount: number
  /** "orders", or the word by which another area recognises its payments, such as "points". */
  purpose: string
  /** Name of the payment in the balance log. */
  title: string
  /** 1 the order is still being made, 2 failed, 3 ready to pay. */
  dealState: 1 | 2 | 3
  /** Number of times that the app has requested this payment. */
  asks: number
  paid: boolean
  payMethod: string
  payTime: string
  /** Creation time in milliseconds. */
  madeAt: number
  orderSns: string[]
  /** No longer payable: cancelled, or replaced by a later payment. */
  closed: boolean
  /** Gift order whose freight this pays; empty for other payments. */
  giftId: string
  /** Attempts in payment apps. "returned": the money came too late or twice, and went back. */
  trades: { tradeNo: string; payMethod: string; state: 'open' | 'paid' | 'refused' | 'returned' }[]
}

declare module '../../world' {
  interface World {
    payments: Payment[]
  }
  interface Events {
    /** A payment was paid. Its `purpose` says which area it belongs to. */
    'payment-settled': Payment
  }
}
