import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface SenderRecord {
  name?: string
  telPhone?: string
  provinceCode?: string
  cityCode?: string
  districtCode?: string
  townCode?: string
  addressAll?: string
  detailAddress?: string
  expectPickUpTime?: string
  expectArriveTime?: string
  payAmount?: Amount
  remark?: string
}

/** Place where the buyer picks up an order line. */
export interface PickupPlace {
  deliveryPhone?: string
  deliveryProvinceCode?: Id
  deliveryCityCode?: Id
  deliveryAreaCode?: Id
  deliveryTownCode?: Id
  deliveryAddress?: string
  deliveryAreaInfo?: string
}

export interface OrderProduct extends PickupPlace {
  orderProductId?: Id
  productId?: Id
  goodsId?: Id
  productImage?: string
  goodsName: string
  specValues?: string
  productShowPrice?: Amount
  productNum: number
  isVirtualGoods?: number
  orderProductPeriodList?: { useDateRange: string; typesNum: number; productPrice: Amount }[] | null
}

/** Fields that the order list and the order detail share. */
export interface OrderHead {
  orderSn: string
  /** 0 cancelled, 10 to pay, 20 paid, 30 shipped, 40 completed, 50 closed. */
  orderState: number
  orderStateValue?: string
  orderTypeValue?: string
  giftOrderTypeValue?: string
  storeName?: string
  qrCodeName?: string
  liveAuthorMobile?: string
  orderAmount?: Amount
  /** 1 physical, 2 virtual, 3 display only, 4 paid at the shop, 5 booking. */
  isVirtualGoods: number
  /** 1 delivery, 2 pickup, 3 dine-in. */
  userDeliveryType?: number
  /** After the payment. 1: the shop must confirm the booking. 2: the shop must verify that it is used (核销). */
  useState?: number
  isShowDeliverButton?: boolean | null
  lockState?: number
  receiverName?: string
  receiverMobile?: string
  /** Region of the receiver. `receiverAddress` may already begin with the same text. */
  receiverAreaInfo?: string
  receiverAddress?: string
  expressNumber?: string | null
}

export interface SellerOrderRow extends OrderHead {
  orderProductListVOList?: OrderProduct[] | null
}

export interface SellerGift {
  receiveMemberName?: string
  giftStateValue?: string
  coverPathValue?: string
  blessingNotes?: string | null
  giveTime?: string
  receiveTime?: string
  exchangeTime?: string
}

export interface GiftPayments {
  /** 2: a gift for a friend. */
  giftOrderType?: number
  orderGiftVO?: SellerGift | null
  payEndTime?: string
  waitPayMoney?: Amount
  orderPayList?: { payRole: string; payAmount: Amount; paymentName: string; callbackTime: string }[] | null
}

export interface InvoiceInfo {
  /** 1: personal, else company. */
  titleType?: number
  invoiceType?: number
  invoiceTaxType?: number
  /** Goods details (1 or "商品明细") or goods category (2 or "商品类别"). */
  invoiceContent?: Id
  invoiceTitle?: string
  taxCode?: string
  receiverEmail?: string
  registerAddr?: string
  registerPhone?: string
  bankName?: string
  bankAccount?: string
  receiverName?: string
  receiverMobile?: string
  receiverAddress?: string
}

export interface SellerOrder extends OrderHead, GiftPayments {
  orderProductList?: OrderProduct[] | null
  orderType?: number
  createTime?: string
  /** Pin groups (拼团) only: seconds to pay, counted from `createTime`. */
  remainTime?: number
  refuseReason?: string
  useDateFormat?: string
  orderReserveList?: { reserveName: string; reserveValue: string }[] | null
  helpUnit?: string
  webStoreType?: number
  qrCodeId?: Id | null
  memberId?: Id
  memberName?: string
  memberMobile?: string
  paymentName?: string
  billEndTime?: string
  orderRemark?: string
  storeRemark?: string | null
  invoiceStatus?: number
  invoiceInfo?: InvoiceInfo | null
  /** Phone and address of the shop, for bookings. */
  deliveryPhone?: string
  areaInfo?: string
  companyAddress?: string

  logisticStyle?: string
  /** The detail page shows: 0 the latest tracking entry, 1 how the goods are delivered. */
  deliverType?: number
  tracesRemark?: string
  expressId?: Id
  deliverName?: string
  deliverMobile?: string
  name?: string
  telPhone?: string
  orderLogisticsDeliverAddress?: SenderRecord | null

  goodsAmount?: Amount
  fullDiscountAmount?: Amount
  expressFee?: Amount
  platformVoucherAmount?: Amount
  storeVoucherAmount?: Amount
  integralCashAmount?: Amount
  storeActivityAmount?: Amount
  orderCashbackAmount?: Amount
  redPacketType?: Id | null
  storeLotteryAmount?: Amount | null
  platformLotteryAmount?: Amount | null
  platformCoinAmount?: Amount | null
}

export interface OrderFilter {
  goodsName?: string
  storeNameLike?: string
  liveAuthorMobile?: string
  orderType?: number
  receiverName?: string
  receiverMobile?: string
  memberMobile?: string
}

export const mobileOrderInfoList = get('v3/business/seller/mobile/orderInfo/list')<
  Paging & OrderFilter & { orderState?: Id; isConfirmOrderState?: number; goodsNameOrOrderSn?: string },
  Listing<SellerOrderRow>
>

export const mobileOrderInfoDetail = get('v3/business/seller/mobile/orderInfo/detail')<
  { orderSn: string; onlyOwner?: 1 },
  SellerOrder
>

export const mobileOrderInfoCancel = post('v3/business/seller/mobile/orderInfo/cancel')<{
  orderSn: string
  cancelReason: string
}>

export const mobileOrderInfoHotelConfirmOrder = post('v3/business/seller/mobile/orderInfo/hotelConfirmOrder')<{
  orderSn: string
}>

export const mobileOrderInfoRemark = post('v3/business/seller/mobile/orderInfo/remark')<{
  orderSn: string
  remark: string
}>

/** Loads the courier delivery that still has to be paid. Refused if there is none. */
export const mobileOrderInfoGetLogisticsStyle = get('v3/business/seller/mobile/orderInfo/getLogisticsStyle')<
  { orderNo: string },
  { deliverAddress?: SenderRecord | null }
>
