import { get, post, postJson, request, type Listing } from '@/utils/request'
import type { ConfirmRecord, SubmitAnswer } from './confirm'
import type { BuyerOrder, OrderQuestion, OrderRow } from './order'
import type {
  AfsTrace,
  CartRecord,
  CheckRefusal,
  GiftFee,
  OrderComment,
  PaidOrder,
  PayAnswer,
  PayInfo,
  PayMethod,
  PayRequest,
} from './types'

export const cartAdd = (data: Record<string, unknown>) => post('v3/business/front/cart/add', data)

/** `cartIds` are joined by ","; `key` is the member's token, which calls for a single line send. */
interface CartLines {
  cartType?: number
  cartIds: string
  key?: string
}
export const cartCartList = (data: { cartType: number; storeId?: string }) =>
  get<CartRecord>('v3/business/front/cart/cartList', data)
export const cartCheckedCarts = (data: CartLines & { checked: number }) =>
  post<CartRecord>('v3/business/front/cart/checkedCarts', data)
export const cartChangeNum = (data: { cartType: number; cartId: string; number: number }) =>
  post('v3/business/front/cart/changeNum', data)
export const cartDeleteCarts = (data: CartLines) => post<CartRecord | null>('v3/business/front/cart/deleteCarts', data)
export const cartMoveToCollection = (data: CartLines) =>
  post<CartRecord>('v3/business/front/cart/moveToCollection', data)
export const cartEmptyInvalid = (data?: { cartType: number }) => post('v3/business/front/cart/emptyInvalid', data)
interface PromotionChange {
  cartType: number
  cartId?: number | string
  promotionDescription: string
  promotionId: number | string
  promotionType: number
}
export const cartChangePromotion = (data: PromotionChange) =>
  post<CartRecord>('v3/business/front/cart/changePromotion', data)

export const orderPayPaySuccess = (data: { paySn: string }) =>
  get<PaidOrder>('v3/business/front/orderPay/paySuccess', data)
/** Starts a poster job; its `responseId` asks for the picture. */
export const orderInfoGiftSharePoster = (data: { orderSn: string; currentUrl: string }) =>
  get<{ responseId: string }>('v3/business/front/orderInfo/giftSharePoster', data)
export const orderInfoGiftShare = (data: { orderSn: string }) => get('v3/business/front/orderInfo/giftShare', data)
export const orderInfoGetShareInfo = (data: { orderSn: string }) =>
  get<{ shareLink: string; goodsName: string; coverPathValue: string }>(
    'v3/business/front/orderInfo/getShareInfo',
    data,
  )
/** State 267 with a CheckRefusal when the goods cannot be bought as asked. */
export const orderOperateCheck = (data: Record<string, unknown>) =>
  postJson<CheckRefusal | null>('v3/business/front/orderOperate/check', data)
/** Sends an order that is already placed to another of the member's addresses. */
export const orderOperateUpdateAddress = (data: { orderSn: string; addressId: number | string }) =>
  post('v3/business/front/orderOperate/updateAddress', data)

/** Prices an order. */
export const orderOperateConfirm = (data: object) =>
  postJson<ConfirmRecord>('v3/business/front/orderOperate/confirm', data)
/** Prices what is still due of an order whose deposit is paid. */
export const orderOperateBalanceConfirm = (data: object) =>
  postJson<ConfirmRecord>('v3/business/front/orderOperate/balanceConfirm', data)
/** Allowed delivery types: "1" sent, "2" picked up, "3" at the table. */
export const orderOperateCheckoutDeliveryType = (data: { productIdList: (number | string)[]; qrCodeId?: number }) =>
  postJson<string[] | null>('v3/business/front/orderOperate/checkoutDeliveryType', data)
export const orderOperateSubmit = (data: object) =>
  postJson<SubmitAnswer>('v3/business/front/orderOperate/submit', data)
export const orderOperateBalanceSubmit = (data: object) =>
  postJson<SubmitAnswer>('v3/business/front/orderOperate/balanceSubmit', data)
/** `giftId`: the freight of that gift. Answers 267 once it is paid. */
export const orderPayPayInfo = (data: { paySn: string; payFrom: number; orderSn?: string; giftId?: string }) =>
  get<PayInfo>('v3/business/front/orderPay/payInfo', data)
/** The same for an order in the bank's app. */
export const orderPayCheckConstructToPay = (data: { paySn: string }) =>
  get<PayInfo>('v3/business/front/orderPay/checkConstructToPay', data)
/** `type`: 1 for orders, 2 for anything else. */
export const orderPayPayMethod = (data: { source: string; type: 1 | 2; paySn?: string }) =>
  get<PayMethod[]>('v3/business/front/orderPay/payMethod', data)
export const orderPayPayPwdCheck = () => get<boolean>('v3/business/front/orderPay/payPwdCheck')
export const orderPayDoPay = (data: PayRequest) => post<PayAnswer>('v3/business/front/orderPay/doPay', data)
export const orderPayPayExpressFee = (data: PayRequest) =>
  post<PayAnswer>('v3/business/front/orderPay/payExpressFee', data)
export const logisticsAfsGetTrace = (data: { afsSn: string }) =>
  get<AfsTrace>('v3/business/front/logistics/afs/getTrace', data)
export const orderCommentAddOrderComment = (data: OrderComment) =>
  postJson('v3/business/front/orderComment/addOrderComment', data)
export const orderInfoDetail = (data: { orderSn: string }) =>
  post<BuyerOrder>('v3/business/front/orderInfo/detail', data)

export const orderInfoList = (data: OrderQuestion) => get<Listing<OrderRow>>('v3/business/front/orderInfo/list', data)
/** Periods that the order list can be narrowed to; id 0 is all time. */
export const orderInfoTimeList = () =>
  get<{ id: number | string; name: string }[] | null>('v3/business/front/orderInfo/timeList')
/** Cancels all orders that were submitted together. */
export const orderOperateCancel = (data: { parentSn: string; reasonId: number | string }) =>
  post('v3/business/front/orderOperate/cancel', data)
export const orderOperateDelete = (data: { orderSn: string }) => post('v3/business/front/orderOperate/delete', data)
export const orderOperateReceive = (data: { orderSn: string }) => post('v3/business/front/orderOperate/receive', data)
/** Puts off the automatic receipt by three days, once. */
export const orderOperateDelayRecieve = (data: { orderSn: string }) =>
  post('v3/business/front/orderOperate/delayRecieve', data)
/** The signed request with which the bank's custody page confirms a receipt. */
export const orderOperateGetMobileCodeSign = (data: { orderSn: string; pageRetUrl: string; port: 'H5' }) =>
  get<{ info: string; body: string; sign: string }>('v3/business/front/orderOperate/getMobileCodeSign', data)
export const orderPayCheckRedPacketExpired = (data: { orderSn: string }) =>
  get<{ expired?: boolean } | null>('v3/business/front/orderPay/checkRedPacketExpired', data)
/** Gives up a gift order and its money back. */
export const orderGiftCancelOrder = (data: { orderSn: string }) => get('v3/business/front/orderGift/cancelOrder', data)
/** Takes a gift back from the friend it was sent to. */
export const orderGiftCancelGift = (data: { orderGiftId?: number | string }) =>
  get('v3/business/front/orderGift/cancelGift', data)
export const orderGiftGetExpressFee = (data: { orderSn: string }) =>
  get<GiftFee>('v3/business/front/orderGift/getExpressFee', data)
export const orderGiftGiveAgain = (data: { orderSn: string }) =>
  get<{ insertCartNum?: number } | null>('v3/business/front/orderGift/giveAgain', data)
/** Whether after-sale can be applied for. */
export const afterSaleApplyApplyInfo = (data: { orderSn: string; orderProductId: number | string }) =>
  get('v3/business/front/after/sale/apply/applyInfo', data)
/** The picture of a booking's code, as it is: no JSON unless it was refused. */
export const hotelOrderGetHotelOrderCode = (data: { orderSn: string; codeText: string }) =>
  request({
    url: 'v3/business/front/hotelOrder/getHotelOrderCode',
    data,
    responseType: 'arraybuffer',
  }) as Promise<unknown> as Promise<ArrayBuffer>
