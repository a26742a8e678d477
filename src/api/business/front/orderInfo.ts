import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** One goods line of an order. */
export interface OrderProduct {
  orderProductId: Id
  goodsId: Id
  productId: Id
  goodsName: string
  productImage: string
  specValues?: string | null
  productNum: number
  productShowPrice: Amount
  /** 0: bought, else a free extra (赠品). */
  isGift: number
  afsStateValue?: string
  /** Code of the line's after-sale button. `afsButtonValue` is its label. */
  afsButton?: number | null
  afsButtonValue?: string
  afsSn?: string
  /** 1: after-sale is still possible after the order is completed. */
  isSupportSevenDayReturn?: number
  /** Bookings only: whether refunds are offered. `useState` 2 means that the shop has confirmed the booking. */
  afterSaleService?: number | string | boolean | null
  useState?: number
  /** Place where the buyer picks up the goods. The coordinates use the Chinese system GCJ-02. */
  deliveryAreaInfo?: string
  deliveryAddress?: string
  deliveryPhone?: string
  latitude?: Amount | null
  longitude?: Amount | null
}

export interface OrderShop {
  storeId: Id
  storeName: string
  /** Union shop (对口帮扶馆) that offers the goods. The app shows and opens the union shop instead of `storeId`. */
  unionStoreId?: Id | null
  unionStoreName?: string | null
}

export interface OrderGift {
  orderGiftId?: Id
  giftState?: number
  /** Name of the giver. */
  memberName?: string
  memberLogo?: string
  createTime?: string
  coverPath?: string
  /** Picture of the share card that the friend receives. `shareLink` is the card's link. */
  coverPathValue?: string
  shareLink?: string
  blessingNotes?: string | null
  receiveMemberName?: string
  receiveMemberLogo?: string
  giveTime?: string
  receiveTime?: string
  exchangeTime?: string
}

/** Fields that the order list and the order detail share. */
interface OrderRecord {
  orderSn: string
  /** Number that all orders of one submit share. */
  parentSn: string
  paySn: string
  /** 0 cancelled, 10 to pay, 20 paid, 30 shipped, 40 completed, 50 closed, 60 in after-sale. */
  orderState: number
  orderStateValue: string
  /** 102 pin group (拼团), 103 presale, 104 seckill, 105 ladder group (阶梯团), 603 red packet, else ordinary. */
  orderType: number
  /** Presale and ladder group: 101 deposit due, 102 balance due. */
  orderSubState: number
  /** 2: a gift for a friend. */
  giftOrderType: number
  /** 1 paid, 2 given, 3 accepted, 4 freight due, 5 complete. */
  giftState?: number
  giftStateValue?: string
  orderGiftId?: Id
  orderGiftVO?: OrderGift | null
  /** 1 physical, 2 virtual, 4 paid at the shop, 5 booking. */
  isVirtualGoods: number
  isQrCodeOrder?: number | boolean
  /** True for a booking that the buyer uses by showing a QR code. */
  showPeriodCode?: boolean | number
  /** 3: reviewed. */
  evaluateState: number
  /** 1: the buyer confirms the receipt on the bank's custody page. */
  isLcgDeliver?: number | boolean
  /** 1 delivery, 2 pickup, 3 dine-in. May be missing in the list. */
  userDeliveryType?: number
  /** Time when the order was shipped. For presales in the order list: time when shipping starts. */
  deliverTime?: string
}

export interface OrderRow extends OrderRecord, OrderShop {
  stateTipColor?: string
  /** Seconds until the balance of a ladder group can be paid. */
  depositRemainTime?: number
  /** Seconds left to pay the balance of a presale. Meanwhile only the order page has a pay button. */
  remainEndTime?: number
  isRefundDeposit?: number | boolean
  state?: number
  goodsNum: number
  totalMoney: Amount
  orderProductListVOList: OrderProduct[]
}

export interface PresaleInfo {
  /** 0: deposit and balance are paid separately. */
  isAllPay?: number
  orderSubState: number
  depositAmount: Amount
  /** Amount that the deposit is worth when the balance is paid (定金膨胀). */
  firstExpand?: Amount
  needDepositAmount: Amount
  remainAmount?: Amount
  needRemainAmount?: Amount
  isStartRemainPay?: boolean | number
  remainStartTime?: string
  /** Seconds left to pay the balance, although `remainStartTime` is a date. */
  remainEndTime?: number
  deliverTime?: string
}

export interface LadderInfo {
  orderSubState: number
  advanceDeposit: Amount
  needAdvanceDeposit: Amount
  remainAmount?: Amount
  needRemainAmount?: Amount
  depositRemainTime?: number
  remainEndTime?: number
  isRefundDeposit?: number | boolean
}

export interface CashbackOrder {
  /** 3: the order is no longer in the queue. 4: the cash-back is not shown. */
  cashbackSate: number
  cashbackSateValue: string
  cashbackNo: string
  orderCashbackAmount: Amount
  totalCashbackAmount: Amount
  sort: number
}

export interface OrderInvoice {
  invoiceTitle?: string
  /** Goods details (1 or "商品明细") or goods category (2 or "商品类别"). */
  invoiceContent?: number | string
}

/** An order as its detail page loads it. */
export interface BuyerOrder extends OrderRecord {
  /** One entry per shop. */
  childOrdersVOS: (OrderShop & {
    orderProductListVOList: OrderProduct[]
    orderSn?: string
    storeLogo?: string
    servicePhone?: string
  })[]
  presellInfo?: PresaleInfo | null
  ladderGroupDetailInfo?: LadderInfo | null

  createTime: string
  /** Seconds to pay: from `createTime` for pin groups (拼团), from now for seckills and deposits, else not used. */
  remainTime: number
  autoReceiveTime?: string
  cancelTime?: string
  /** Days by which the buyer has postponed the automatic receipt. Empty if the receipt is not postponed. */
  delayDays?: number | null
  refuseReason?: string
  refuseRemark?: string

  /** 1: the giver may see the receiver's address. */
  showAddress?: number
  isSupportSevenDayReturn?: number
  /** Total of a gift order, including the freight that the giver still owes. */
  orderTotalMoney?: Amount
  receiverName?: string
  receiverMobile?: string
  receiverAreaInfo?: string
  receiverAddress?: string
  routeList?: { remark: string; acceptTime: string }[] | null
  orderReserveList?: { reserveName: string; reserveValue: string }[] | null
  productPeriodInfo?: {
    useDateStart?: string
    useDateEnd?: string
    totalPeriodPrice?: Amount
    refundRule?: string
  } | null
  productPeriodRecordList?:
    { useDateStart: string; useDateEnd: string; roomCount: number; periodPrice: Amount }[] | null

  totalMoney: Amount
  fullDiscountAmount?: Amount
  totalExpress?: Amount
  actualPayment: Amount
  platformVoucherAmount?: Amount
  storeVoucherAmount?: Amount
  platformCoinAmount?: Amount
  lotteryAmount?: Amount
  integralCashAmount?: Amount
  storeActivityAmount?: Amount
  /** 1: paid with a cash red packet, else with a goods red packet. */
  redPacketType?: number | null
  /** After a cancellation or refund. 1: the buyer got the coupon back, 2: not. The next field has the same codes. */
  returnPlatformCouponState?: number
  returnStoreCouponState?: number
  /** Cash-back (排队免单) that the buyer has already received. */
  orderCashbackAmount?: Amount
  cashbackOrderList?: CashbackOrder[] | null

  qrCodeName?: string
  orderTypeValue?: string
  giftOrderTypeValue?: string
  invoice?: OrderInvoice | null
  tradeSn?: string
  orderRemark?: string
  paymentName?: string
  orderLogs?: { logContent: string; orderStateLog: number; logTime: string }[] | null
}

export interface OrderQuestion {
  current: number
  pageSize: number
  /** Period to show: an id from `orderInfoTimeList`, or 0 for all time. */
  time: number | string
  giftOrderType: number
  orderState?: number
  isConfirmOrderState?: number
  evaluateState?: number
  keyword?: string
}

/** Starts drawing a gift's poster. `promotionShareGetSharePosterOSSurl` loads the picture by its `responseId`. */
export const orderInfoGiftSharePoster = get('v3/business/front/orderInfo/giftSharePoster')<
  { orderSn: string; currentUrl: string },
  { responseId: string }
>

/** Marks a gift as sent. Only then can the friend open it. */
export const orderInfoGiftShare = get('v3/business/front/orderInfo/giftShare')<{ orderSn: string }>

export const orderInfoGetShareInfo = get('v3/business/front/orderInfo/getShareInfo')<
  { orderSn: string },
  { shareLink: string; goodsName: string; coverPathValue: string }
>

export const orderInfoDetail = post('v3/business/front/orderInfo/detail')<{ orderSn: string }, BuyerOrder>

export const orderInfoList = get('v3/business/front/orderInfo/list')<OrderQuestion, Listing<OrderRow>>

/** Loads the periods by which the order list can be filtered. Id 0 is all time. */
export const orderInfoTimeList = get('v3/business/front/orderInfo/timeList')<void, { id: Id; name: string }[] | null>
