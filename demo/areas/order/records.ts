import type { SellerDelivery } from '@/api/business/seller/logistics'
import type { InvoiceInfo } from '@/api/business/seller/orderInfo'
import type { Address } from '../address/records'

/** The `orderType` of a group buy. */
export const GROUP_BUY = 102
/** The `orderSubState` of a presale or ladder group order, which is paid in two stages. */
export const stage = { DEPOSIT_DUE: 101, BALANCE_DUE: 102, PAID: 103 }

export interface OrderLine {
  orderProductId: number
  goodsId: number
  productId: number
  goodsName: string
  productImage: string
  specValues: string
  productShowPrice: number
  productNum: number
  isGift: 0 | 1
  /** Activity that gave the price; 0 for none. */
  promotionId: number
  commented: boolean
  /** What the buyer paid for the line, all discounts off. */
  paidAmount: number
}

/** An order that a friend opens and has sent to an address of his own. Its id is the order's number. */
export interface Gift {
  /** 1 paid, 2 given, 3 opened by the friend, 4 address given and freight due, 5 complete. */
  giftState: 1 | 2 | 3 | 4 | 5
  coverPath: string
  blessingNotes: string
  receiveMemberId: number
  giveTime: string
  receiveTime: string
  exchangeTime: string
  /** The friend keeps his address from the giver. */
  hidesAddress?: boolean
}

/** What the shop said when it sent an order. */
export interface Delivery extends Omit<SellerDelivery, 'orderSn' | 'deliverMold'> {
  /** A booked courier's statuses, oldest first. */
  reports?: { status: number; time: string }[]
}

/** The part of one shop; orders submitted together share `parentSn` and `paySn`. */
export interface Order {
  orderSn: string
  parentSn: string
  paySn: string
  memberId: number
  storeId: number
  /** 0 cancelled, 10 to pay, 20 paid, 30 shipped, 40 received, 50 closed, 60 in after-sale. */
  orderState: number
  /** While it is in after-sale: the state that it goes back to. */
  stateBefore?: number
  /** Queue reward that was paid out for it. */
  cashbackPaid?: number
  /** One of `stage`; 0 for one payment. */
  orderSubState: number
  /** Activity code, 0 for none. */
  orderType: number
  promotionId: number
  /** 1 open, 3 evaluated. */
  evaluateState: number
  isVirtualGoods: number
  giftOrderType: number
  /** 1 express, 2 pickup, 3 dine-in. */
  userDeliveryType: number
  /** The live in which it was bought. */
  liveId?: number
  /** The shop has accepted the booking. */
  confirmed: boolean
  deleted: boolean
  lines: OrderLine[]
  address?: Address
  goodsAmount: number
  expressFee: number
  fullDiscountAmount: number
  storeVoucherAmount: number
  platformVoucherAmount: number
  integralCashAmount: number
  /** Red packets and platform coins. */
  lotteryAmount: number
  platformCoinAmount: number
  redPacketType: number
  /** What each packet and coin has paid. */
  redPackets: { redPacketId: number; amount: number }[]
  /** What was paid before the balance stage. */
  deposit: number
  /** What is due now, or was paid altogether. */
  actualPayment: number
  integral: number
  spellTeamId: number
  gift?: Gift
  /** Catering table. */
  qrCodeId: number
  orderReserveList: { reserveName: string; reserveValue: string }[]
  /** Booked days. */
  periods: { useDate: string; periodPrice: number }[]
  createTime: string
  /** An unpaid order closes by itself then. */
  cancelTime: string
  payTime: string
  deliverTime: string
  autoReceiveTime: string
  receiveTime: string
  delayDays: number
  paymentName: string
  tradeSn: string
  orderRemark: string
  refuseReason: string
  invoice?: InvoiceInfo
  storeRemark?: string
  /** The author or live host through whom it came. */
  liveAuthorMobile?: string
  orderLogs: { orderStateLog: number; logContent: string; logTime: string }[]
  delivery?: Delivery
  /** A courier that is booked and not paid yet. */
  booking?: { delivery: Delivery; payUntil: number; polls: number }
}

declare module '../../world' {
  interface World {
    orders: Order[]
  }
  interface Events {
    /** In full: a deposit does not count. */
    'order-paid': Order
    'order-shipped': Order
    'order-received': Order
    /** Before it was paid. */
    'order-cancelled': Order
    /** Paid, then ended before it was sent. */
    'order-refunded': Order
  }
}
