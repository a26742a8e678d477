import { get, post, postJson } from '@/api/call'
import { Refusal } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** A shop's or the platform's coupon that can be used for the order. */
export interface OrderCoupon {
  couponCode: string
  /** True if the backend has applied the coupon to this order. */
  checked?: boolean
  /** Amount that the coupon takes off. */
  discount: Amount
  /** 1 an amount off, 2 a discount, else a random amount. */
  couponType: number
  value: Amount
  content?: string
  couponName: string
  useTypeValue?: string
  /** Period in which the coupon is valid, such as "2024-05-01~2024-05-31". */
  useTime?: string
  description?: string | null
  limitReceive?: number
}

export interface OrderPacket {
  redPacketId?: Id
  redPacketIds?: Id[]
  /** 1 money for one shop, 2 a free product, 3 platform coins (墟币). */
  redPacketType: number
  checked?: boolean
  amount: Amount
  availableAmount?: Amount
  /** Amount of this order that the red packet pays. */
  selectedAmount?: Amount
  remainSeconds?: number
  scopeText?: string
  /** 1: valid for all goods. */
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
  /** Union shop (对口帮扶馆) that offers the goods. The app shows and opens the union shop instead of `storeId`. */
  unionStoreId?: Id
  unionStoreName?: string
  productList: OrderProduct[]
  sendProductList?: { goodsName: string; num: number }[]
  goodsAmount: Amount
  expressFee?: Amount
  totalDiscount: Amount
  /** Total of this shop, without the freight. */
  totalAmount: Amount
  availableCouponList?: OrderCoupon[]
  redPocketCouponList?: OrderCoupon[]
  /** 1 shop coupon, 2 red packet from `redPocketCouponList`, else none. */
  selectedCouponType?: number
  redPacketList?: OrderPacket[]
  /** Maximum number of pieces that red packets can pay for. 0: no limit. */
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

/** An order with its prices, before it is submitted. */
export interface ConfirmRecord {
  storeGroupList: StoreGroup[]
  availableCouponList?: OrderCoupon[]
  /** Total of the order, with the freight. */
  totalAmount: Amount
  totalDiscount?: Amount
  isVatInvoice?: boolean
  /** Amounts of points that the buyer can choose to pay with. */
  integralList?: number[]
  /** Number of points that are worth one yuan. */
  integralScale?: number
  memberIntegral?: number
  cashbackAmount?: Amount
  cartRecommendGoods?: string
  /** Only when the balance is paid: the delivery type that the buyer chose with the deposit. */
  userDeliveryType?: number
  /** 1 physical, 2 virtual, 3 display only, 4 paid at the shop, 5 booking. */
  isVirtualGoods?: number
  reserveNameList?: ReserveField[]
  orderReserveList?: ReserveField[]
  promotionType?: number
  presellInfo?: {
    /** 2: the full price is paid at once. Otherwise a deposit is paid first. */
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
  /** Only if the order was refused because of its address: regions that the goods are not delivered to. */
  forbidProvinceInfo?: { provinceName: string; cityName: string }[]
}

/** Why the goods cannot be ordered as requested. */
export interface CheckRefusal {
  /** 1 to 4 not available, 5 promotion changed, 6 group closed, 7 new prices, 8 to 11 order the goods separately. */
  state: number
  stateValue: string
  productList: { image: string; goodsName: string; specValues?: string; price?: Amount; buyNum?: number }[]
  /** Shops to pay separately (state 8). `unMergeGoodsList`: goods to pay separately (state 9). */
  unMergeStoreList?: string[]
  unMergeGoodsList?: string[]
}

/** Checks whether the goods can be ordered as requested. If not: state 267 and a `CheckRefusal`. */
export const orderOperateCheck = postJson('v3/business/front/orderOperate/check')<
  Record<string, unknown>,
  CheckRefusal | null
>

/** Changes the delivery address of a submitted order. */
export const orderOperateUpdateAddress = post('v3/business/front/orderOperate/updateAddress')<{
  orderSn: string
  addressId: Id
}>

/** Calculates the prices of an order before it is submitted. */
export const orderOperateConfirm = postJson('v3/business/front/orderOperate/confirm')<
  Record<string, unknown>,
  ConfirmRecord
>

/** Calculates the balance of an order whose deposit is paid. */
export const orderOperateBalanceConfirm = postJson('v3/business/front/orderOperate/balanceConfirm')<
  object,
  ConfirmRecord
>

/** Loads the allowed delivery types: "1" delivery, "2" pickup, "3" dine-in. */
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

/** Delays the automatic receipt by three days. Works once per order. */
export const orderOperateDelayRecieve = post('v3/business/front/orderOperate/delayRecieve')<{ orderSn: string }>

/** Loads the signed request for the bank's custody page, where the buyer confirms the receipt. */
export const orderOperateGetMobileCodeSign = get('v3/business/front/orderOperate/getMobileCodeSign')<
  { orderSn: string; pageRetUrl: string; port: 'H5' },
  { info: string; body: string; sign: string }
>

const REFUSED = 267

/** Returns why `orderOperateCheck` refused the goods, or null for any other failure. */
export const checkRefusalOf = (failure: unknown) =>
  failure instanceof Refusal && failure.code === REFUSED ? (failure.answer?.data as CheckRefusal | null) : null
