import { get, post } from '@/api/call'
import type { Amount, Id } from '@/utils/types'

/** What a payment was for; a gift order's fields only when it paid one order. */
export interface PaidOrder {
  orderCount: number
  orderSn: string
  orderGiftId: Id
  createTime: string
}

/** A payment that is due. */
export interface PayInfo {
  paySn: string
  /** 3 ready to pay, 2 the submit has failed, else not decided. */
  dealState: number
  needPay?: Amount
  orderAmount?: Amount
  balanceAvailable?: Amount
  /** 2: paid through the bank's own channel. */
  payChannelType?: number
  paymentCode?: string
}

export interface PayMethod {
  /** "wx", "alipay", "unionpay", "balance" or "paypal". */
  payMethod: string
  payMethodName: string
  payType: string
}

export interface PayRequest {
  payType: string
  payMethod: string
  source: string
  paySn: string
  /** 1: through the bank's custody. */
  payChannelType?: number
  /** Where the bank's own page leads back to. */
  pageRetUrl?: string
  /** Empty when the amount needs no password. */
  payPwd?: string
  giftId?: string
}

/** From inside the mini program, with its login code. */
export interface MiniPayRequest extends Omit<PayRequest, 'source'> {
  source?: string
  code: string
  codeSource: number
  miniAppId?: string
}

export interface CustodyPayInfo {
  paySn: string
  orderSn: string
  needPay: Amount
}

export interface PayAnswer {
  /** "redirect": `payData` is an address to open, "autopost": a document to show, else what the payment app is given. */
  actionType?: string | null
  payData?: string | Record<string, string | undefined> | null
  orderId?: string | null
}

export const orderPayPaySuccess = get('v3/business/front/orderPay/paySuccess')<{ paySn: string }, PaidOrder>

/** `giftId`: the freight of that gift. Answers 267 once it is paid or closed. */
export const orderPayPayInfo = get('v3/business/front/orderPay/payInfo')<
  { paySn: string; payFrom: number; orderSn?: string; giftId?: string },
  PayInfo
>

/** The same for an order in the bank's app. */
export const orderPayCheckConstructToPay = get('v3/business/front/orderPay/checkConstructToPay')<
  { paySn: string },
  PayInfo
>

/** `type`: 1 for orders, 2 for anything else. */
export const orderPayPayMethod = get('v3/business/front/orderPay/payMethod')<
  { source: string; type: 1 | 2; paySn?: string },
  PayMethod[]
>

export const orderPayLcgPayInfo = get('v3/business/front/orderPay/lcgPayInfo')<
  { paySn: string; giftId?: string },
  CustodyPayInfo
>

export const orderPayPayPwdCheck = get('v3/business/front/orderPay/payPwdCheck')<void, boolean>

export const orderPayDoPay = post('v3/business/front/orderPay/doPay')<PayRequest | MiniPayRequest, PayAnswer | null>

export const orderPayPayExpressFee = post('v3/business/front/orderPay/payExpressFee')<
  PayRequest | MiniPayRequest,
  PayAnswer | null
>

export const orderPayCheckRedPacketExpired = get('v3/business/front/orderPay/checkRedPacketExpired')<
  { orderSn: string },
  { expired?: boolean } | null
>
