import { get, post, postJson } from '@/api/call'
import { Refusal } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** A coupon that the order may use, of a shop or of the platform. */
export interface OrderCoupon {
  couponCode: string
  /** The backend has taken it for this order. */
  checked?: boolean
  /** What it takes off. */
  discount: Amount
  /** 1 full reduction, 2 discount, else a random amount. */
  couponType: number
  value: Amount
  content?: string
  couponName: string
  useTypeValue?: string
  /** "from~to" */
  useTime?: string
  description?: string | null
  limitReceive?: number
}

export interface OrderPacket {
  redPacketId?: Id
  redPacketIds?: Id[]
  /** 1 cash of a shop, 2 one piece of a goods, 3 platform coins. */
  redPacketType: number
  checked?: boolean
  amount: Amount
  availableAmount?: Amount
  /** What it pays of this order. */
  selectedAmount?: Amount
  remainSeconds?: number
  scopeText?: string
  /** 1: for all goods. */
  applicableProductType?: number
  applicableGoodsNames?: string[]
  usageTimeText?: string
  validStartTime?: string
  validEndTime?: string
  productImage?: string
  goodsName?: string
  storeName?: string
  specValues?: string
}

export interface OrderProduct {
  productId: Id
  goodsName: string
  image: string
  specValues?: string
  buyNum: number
  price: Amount
  promotionId?: Id
  promotionType?: number
  /** Where the goods can be picked up. */
  deliveryAddress?: string
  deliveryPhone?: string
  deliveryAreaInfo?: string
}

export interface StoreGroup {
  storeId: Id
  storeName: string
  /** The shop through which the goods are sold, where it is another one. */
  unionStoreId?: Id
  unionStoreName?: string
  productList: OrderProduct[]
  sendProductList?: { goodsName: string; num: number }[]
  goodsAmount: Amount
  expressFee?: Amount
  totalDiscount: Amount
  /** Without the freight. */
  totalAmount: Amount
  availableCouponList?: OrderCoupon[]
  redPocketCouponList?: OrderCoupon[]
  /** 1 a shop coupon, 2 a red packet that works like one, else none. */
  selectedCouponType?: number
  redPacketList?: OrderPacket[]
  /** Most pieces that red packets can pay for; 0 for no limit. */
  redPacketMaxQuantity?: number
}

export interface ReserveField {
  reserveNameId: Id
  reserveName: string
  /** 1 mobile, 2 ID card, 3 number, 4 text, 5 e-mail. */
  reserveType: number
  isRequired: number
  reserveValue?: string
}

/** A priced order. */
export interface ConfirmRecord {
  storeGroupList: StoreGroup[]
  availableCouponList?: OrderCoupon[]
  /** With the freight. */
  totalAmount: Amount
  totalDiscount?: Amount
  isVatInvoice?: boolean
  /** Amounts of points that may pay. */
  integralList?: number[]
  /** Points per yuan. */
  integralScale?: number
  memberIntegral?: number
  cashbackAmount?: Amount
  cartRecommendGoods?: string
  /** The one of the deposit, when the balance is due. */
  userDeliveryType?: number
  /** 1 physical, 2 virtual, 3 on display, 4 bought at the shop, 5 redeemed there. */
  isVirtualGoods?: number
  reserveNameList?: ReserveField[]
  orderReserveList?: ReserveField[]
  promotionType?: number
  presellInfo?: {
    /** 2: paid in full. */
    type: number
    /** 101 deposit, 102 balance. */
    presellState: number
    firstPrice?: Amount
    secondPrice?: Amount
    firstMoney?: Amount
    secondMoney?: Amount
    firstExpand?: Amount
    finalDiscount?: Amount
    remainStartTime?: string
  }
  ladderGroupInfo?: {
    ladderGroupState: number
    firstPrice?: Amount
    secondPrice?: Amount
    advanceDeposit?: Amount
    remainAmount?: Amount
    ladderLevel?: number
    discount?: Amount
  }
  productPeriodInfo?: { useDateStart: string; useDateEnd: string; dayCount: number; totalPeriodPrice: Amount }
  productPeriodRecordList?: { useDateStart: string; useDateEnd: string; roomCount: number; periodPrice: Amount }[]
}

export interface SubmitAnswer {
  paySn: string
  /** Regions that the goods are not sent to, when that is why the order was refused. */
  forbidProvinceInfo?: { provinceName: string; cityName: string }[]
}

/** Why goods cannot be bought as asked. */
export interface CheckRefusal {
  /** 7: prices changed, 5: the promotion changed, 8 to 11: the goods cannot be paid together. */
  state: number
  stateValue: string
  productList: { image: string; goodsName: string; specValues?: string; price?: Amount; buyNum?: number }[]
  /** Names of the shops (8) or goods (9) that must be paid apart. */
  unMergeStoreList?: string[]
  unMergeGoodsList?: string[]
}

/** State 267 with a CheckRefusal when the goods cannot be bought as asked. */
export const orderOperateCheck = postJson('v3/business/front/orderOperate/check')<
  Record<string, unknown>,
  CheckRefusal | null
>

/** Sends an order that is already placed to another of the member's addresses. */
export const orderOperateUpdateAddress = post('v3/business/front/orderOperate/updateAddress')<{
  orderSn: string
  addressId: Id
}>

/** Prices an order. */
export const orderOperateConfirm = postJson('v3/business/front/orderOperate/confirm')<
  Record<string, unknown>,
  ConfirmRecord
>

/** Prices what is still due of an order whose deposit is paid. */
export const orderOperateBalanceConfirm = postJson('v3/business/front/orderOperate/balanceConfirm')<
  object,
  ConfirmRecord
>

/** Allowed delivery types: "1" sent, "2" picked up, "3" at the table. */
export const orderOperateCheckoutDeliveryType = postJson('v3/business/front/orderOperate/checkoutDeliveryType')<
  { productIdList: (number | string)[]; qrCodeId?: number },
  string[] | null
>

export const orderOperateSubmit = postJson('v3/business/front/orderOperate/submit')<
  Record<string, unknown>,
  SubmitAnswer
>

export const orderOperateBalanceSubmit = postJson('v3/business/front/orderOperate/balanceSubmit')<
  Record<string, unknown>,
  SubmitAnswer
>

/** Cancels all orders that were submitted together. */
export const orderOperateCancel = post('v3/business/front/orderOperate/cancel')<{ parentSn: string; reasonId: Id }>

export const orderOperateDelete = post('v3/business/front/orderOperate/delete')<{ orderSn: string }>

export const orderOperateReceive = post('v3/business/front/orderOperate/receive')<{ orderSn: string }>

/** Puts off the automatic receipt by three days, once. */
export const orderOperateDelayRecieve = post('v3/business/front/orderOperate/delayRecieve')<{ orderSn: string }>

/** The signed request with which the bank's custody page confirms a receipt. */
export const orderOperateGetMobileCodeSign = get('v3/business/front/orderOperate/getMobileCodeSign')<
  { orderSn: string; pageRetUrl: string; port: 'H5' },
  { info: string; body: string; sign: string }
>

const REFUSED = 267

/** What a refused check says about the goods; nothing for any other failure. */
export const checkRefusalOf = (failure: unknown) =>
  failure instanceof Refusal && failure.code === REFUSED ? (failure.answer?.data as CheckRefusal | null) : null
