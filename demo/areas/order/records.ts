import type { SellerDelivery } from '@/api/business/seller/logistics'
import type { InvoiceInfo } from '@/api/business/seller/orderInfo'
import type { Address } from '../address/records'

/** The `orderType` of an order in a pin group (拼团). */
export const GROUP_BUY = 102
/** The `orderSubState` of a presale (预售) or ladder group (阶梯团). Presales without a deposit skip `BALANCE_DUE`. */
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
  /** Activity that set the price; 0 for none. */
  promotionId: number
  commented: boolean
  /** Amount paid for the line, after all discounts. */
  paidAmount: number
}

/** Gift (礼品): a friend opens the order and chooses its address. Its id is the `orderSn`. */
export interface Gift {
  /** 1 paid, 2 given, 3 opened by the friend, 4 address chosen and freight unpaid, 5 ready to ship. */
  giftState: 1 | 2 | 3 | 4 | 5
  coverPath: string
  blessingNotes: string
  receiveMemberId: number
  giveTime: string
  receiveTime: string
  exchangeTime: string
  /** The friend's address is hidden from the giver. */
  hidesAddress?: boolean
}

/** Delivery details that the shop entered when it shipped the order. */
export interface Delivery extends Omit<SellerDelivery, 'orderSn' | 'deliverMold'> {
  /** Status reports of a booked courier, oldest first. */
  reports?: { status: number; time: string }[]
}

/** Order with the products of one shop. Orders submitted together share `parentSn` and `paySn`. */
export interface Order {
  orderSn: string
  parentSn: string
  paySn: string
  memberId: number
  storeId: number
  /** 0 cancelled, 10 to pay, 20 paid, 30 shipped, 40 received, 50 closed, 60 in after-sale. */
  orderState: number
  /** State that the order returns to when its after-sale ends. */
  stateBefore?: number
  /** Reward that the cashback queue (排队免单) paid for this order. */
  cashbackPaid?: number
  /** A value of `stage` for a presale or ladder group; 0 for other orders. */
  orderSubState: number
  /** Type of the order's activity, such as `GROUP_BUY`; 0 for none. */
  orderType: number
  promotionId: number
  /** 1 not evaluated, 3 evaluated. */
  evaluateState: number
  isVirtualGoods: number
  giftOrderType: number
  /** 1 express, 2 pickup, 3 dine-in. */
  userDeliveryType: number
  /** Live broadcast in which the order was made. */
  liveId?: number
  /** Whether the shop has accepted the booking. */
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
  /** Paid with red packets. Platform coins (墟币) are in `platformCoinAmount`. */
  lotteryAmount: number
  platformCoinAmount: number
  redPacketType: number
  /** Amount that each red packet or coin has paid. */
  redPackets: { redPacketId: number; amount: number }[]
  /** Deposit that has been paid. */
  deposit: number
  /** Amount due now; the whole amount once the order is paid. */
  actualPayment: number
  integral: number
  spellTeamId: number
  gift?: Gift
  /** Restaurant table whose QR code was scanned; 0 for none. */
  qrCodeId: number
  orderReserveList: { reserveName: string; reserveValue: string }[]
  /** Booked days. */
  periods: { useDate: string; periodPrice: number }[]
  createTime: string
  /** Time at which an unpaid order is cancelled. */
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
  /** Video author or live host who brought the buyer. */
  liveAuthorMobile?: string
  orderLogs: { orderStateLog: number; logContent: string; logTime: string }[]
  delivery?: Delivery
  /** Courier that is booked but not paid yet. */
  booking?: { delivery: Delivery; payUntil: number; polls: number }
}

declare module '../../world' {
  interface World {
    orders: Order[]
  }
  interface Events {
    /** The order is fully paid. Paying only a deposit does not trigger this event. */
    'order-paid': Order
    'order-shipped': Order
    'order-received': Order
    /** The order was cancelled before it was fully paid. */
    'order-cancelled': Order
    /** The order was paid, then cancelled before it was shipped. */
    'order-refunded': Order
  }
}
