import { get, post, postJson } from '@/utils/request'
import type { CheckRefusal, PaidOrder } from './types'

export const cartAdd = (data: Record<string, unknown>) => post('v3/business/front/cart/add', data)
export const orderPayPaySuccess = (data: { paySn: string }) =>
  get<PaidOrder>('v3/business/front/orderPay/paySuccess', data)
/** Starts a poster job; its `responseId` asks for the picture. */
export const orderInfoGiftSharePoster = (data: { orderSn: string; currentUrl: string }) =>
  get<{ responseId: string }>('v3/business/front/orderInfo/giftSharePoster', data)
export const orderInfoGiftShare = (data: { orderSn: string }) => get('v3/business/front/orderInfo/giftShare', data)
export const orderInfoGetShareInfo = (data: { orderSn: string }) =>
  get<{ shareLink: string; goodsName: string; coverPathValue: string }>('v3/business/front/orderInfo/getShareInfo', data)
export const cartCartNum = (data?: { cartType: number; storeId: string }) => get<number>('v3/business/front/cart/cartNum', data)
/** State 267 with a CheckRefusal when the goods cannot be bought as asked. */
export const orderOperateCheck = (data: Record<string, unknown>) =>
  postJson<CheckRefusal | null>('v3/business/front/orderOperate/check', data)
/** Sends an order that is already placed to another of the member's addresses. */
export const orderOperateUpdateAddress = (data: { orderSn: string; addressId: number | string }) =>
  post('v3/business/front/orderOperate/updateAddress', data)
