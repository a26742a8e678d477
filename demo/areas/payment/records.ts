export interface Payment {
  paySn: string
  memberId: number
  amount: number
  /** "orders", or the word by which another area knows its own: a recharge, a shop's fee. */
  purpose: string
  /** What the balance log calls it. */
  title: string
  /** 1 order still being made, 2 failed, 3 ready to pay. */
  dealState: 1 | 2 | 3
  /** How often the app has asked for it. */
  asks: number
  paid: boolean
  payMethod: string
  payTime: string
  /** Milliseconds; a new order is ready after a moment even if nobody asks. */
  madeAt: number
  orderSns: string[]
  /** No longer payable: cancelled, or replaced by a later one. */
  closed: boolean
  /** It pays the freight of this gift. */
  giftId: string
  /** What wallets were given; money that comes too late or twice goes back. */
  trades: { tradeNo: string; payMethod: string; state: 'open' | 'paid' | 'refused' | 'returned' }[]
}

declare module '../../world' {
  interface World {
    payments: Payment[]
  }
  interface Events {
    /** Once for each payment, by balance or a wallet's notice. Its `purpose` says whose it is. */
    'payment-settled': Payment
  }
}
