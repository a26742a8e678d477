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
  /** 0 bought, else given along. */
  isGift: number
  afsStateValue?: string
  /** What the line offers after the sale, by code; the label comes with it. */
  afsButton?: number | null
  afsButtonValue?: string
  afsSn?: string
  /** 1: after-sale goes on once the order is completed. */
  isSupportSevenDayReturn?: number
  /** Bookings: after-sale is offered, and 2 when the shop has confirmed the line. */
  afterSaleService?: number | string | boolean | null
  useState?: number
  /** Where the goods are fetched, in gcj02 coordinates. */
  deliveryAreaInfo?: string
  deliveryAddress?: string
  deliveryPhone?: string
  latitude?: Amount | null
  longitude?: Amount | null
}

export interface OrderShop {
  storeId: Id
  storeName: string
  /** The shop that is shown and opened when the goods are sold through it. */
  unionStoreId?: Id | null
  unionStoreName?: string | null
}

export interface OrderGift {
  orderGiftId?: Id
  giftState?: number
  /** The giver. */
  memberName?: string
  memberLogo?: string
  createTime?: string
  coverPath?: string
  /** Picture and address of the card that the friend is sent. */
  coverPathValue?: string
  shareLink?: string
  blessingNotes?: string | null
  receiveMemberName?: string
  receiveMemberLogo?: string
  giveTime?: string
  receiveTime?: string
  exchangeTime?: string
}

/** What the list and the detail say alike. */
interface OrderRecord {
  orderSn: string
  /** Of all orders that were submitted together. */
  parentSn: string
  paySn: string
  /** 0 cancelled, 10 to pay, 20 paid, 30 shipped, 40 completed, 50 closed, 60 in after-sale. */
  orderState: number
  orderStateValue: string
  /** 102 pin group, 103 presale, 104 seckill, 105 ladder group, 603 red packet, else ordinary. */
  orderType: number
  /** 101 deposit, 102 balance. */
  orderSubState: number
  /** 2: bought for a friend. */
  giftOrderType: number
  /** 1 paid, 2 given, 3 accepted, 4 the freight is due, 5 complete. */
  giftState?: number
  giftStateValue?: string
  orderGiftId?: Id
  orderGiftVO?: OrderGift | null
  /** 1 physical, 2 virtual, 4 paid by amount at the shop, 5 booking. */
  isVirtualGoods: number
  isQrCodeOrder?: number | boolean
  /** A booking that is used by showing a code. */
  showPeriodCode?: boolean | number
  /** 3: evaluated. */
  evaluateState: number
  /** The receipt is confirmed on the bank's custody pages. */
  isLcgDeliver?: number | boolean
  /** 1 sent, 2 picked up, 3 at the table; the list may leave it out. */
  userDeliveryType?: number
  /** In the list of presales: when delivery starts; else when the order was sent. */
  deliverTime?: string
}

/** A row of the order list. */
export interface OrderRow extends OrderRecord, OrderShop {
  stateTipColor?: string
  /** Seconds until the balance of a ladder group can be paid. */
  depositRemainTime?: number
  /** Seconds left to pay the balance of a presale. */
  remainEndTime?: number
  isRefundDeposit?: number | boolean
  state?: number
  goodsNum: number
  totalMoney: Amount
  orderProductListVOList: OrderProduct[]
}

export interface PresaleInfo {
  /** 0: paid in two stages. */
  isAllPay?: number
  orderSubState: number
  depositAmount: Amount
  /** What the deposit counts for. */
  firstExpand?: Amount
  needDepositAmount: Amount
  remainAmount?: Amount
  needRemainAmount?: Amount
  isStartRemainPay?: boolean | number
  remainStartTime?: string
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
  /** 3 has no place in the queue, 4 is not shown. */
  cashbackSate: number
  cashbackSateValue: string
  cashbackNo: string
  orderCashbackAmount: Amount
  totalCashbackAmount: Amount
  sort: number
}

export interface OrderInvoice {
  invoiceTitle?: string
  /** 1 or "商品明细", 2 or "商品类别". */
  invoiceContent?: number | string
}

/** One order in full. */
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
  /** Seconds to pay: from the creation for pin groups, else from now. */
  remainTime: number
  autoReceiveTime?: string
  cancelTime?: string
  /** Set once the receipt was put off. */
  delayDays?: number | null
  refuseReason?: string
  refuseRemark?: string

  /** 1: the giver may see where the gift goes. */
  showAddress?: number
  isSupportSevenDayReturn?: number
  /** With the freight that a giver still owes. */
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
  /** 1: the red packet was cash. */
  redPacketType?: number | null
  /** 1 given back, 2 kept. */
  returnPlatformCouponState?: number
  returnStoreCouponState?: number
  /** Already paid out to the buyer of a cash-back order. */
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
  /** Id of a period, 0 for all. */
  time: number | string
  giftOrderType: number
  orderState?: number
  isConfirmOrderState?: number
  evaluateState?: number
  keyword?: string
}

/** Starts a poster job; its `responseId` asks for the picture. */
export const orderInfoGiftSharePoster = get('v3/business/front/orderInfo/giftSharePoster')<
  { orderSn: string; currentUrl: string },
  { responseId: string }
>

export const orderInfoGiftShare = get('v3/business/front/orderInfo/giftShare')<{ orderSn: string }>

export const orderInfoGetShareInfo = get('v3/business/front/orderInfo/getShareInfo')<
  { orderSn: string },
  { shareLink: string; goodsName: string; coverPathValue: string }
>

export const orderInfoDetail = post('v3/business/front/orderInfo/detail')<{ orderSn: string }, BuyerOrder>

export const orderInfoList = get('v3/business/front/orderInfo/list')<OrderQuestion, Listing<OrderRow>>

/** Periods that the order list can be narrowed to; id 0 is all time. */
export const orderInfoTimeList = get('v3/business/front/orderInfo/timeList')<void, { id: Id; name: string }[] | null>
