import { get, post } from '@/api/call'
import type { Amount, Id } from '@/utils/types'

/** The orders that a payment covered. If `orderCount` is 1, the other fields describe that order. */
export interface PaidOrder {
  orderCount: number
  orderSn: string
  orderGiftId: Id
  createTime: string
}

/** A payment that is due. */
export interface PayInfo {
  paySn: string
  /** 3 ready to pay, 2 the order could not be submitted, else still being processed. */
  dealState: number
  needPay?: Amount
  orderAmount?: Amount
  balanceAvailable?: Amount
  /** 1 the bank's custody channel, 2 the bank's own app. */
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
  /** 1: pays through the bank's custody channel. */
  payChannelType?: number
  /** URL to which the bank's page returns. */
  pageRetUrl?: string
  /** The pay password. Empty if the amount needs none. */
  payPwd?: string
  giftId?: string
}

/** A payment inside the mini program. `code` is the mini program's login code, and `codeSource` is always 1. */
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
  /** Kind of `payData`: "redirect" a URL to open, "autopost" an HTML page to show, else data for the payment app. */
  actionType?: string | null
  payData?: string | Record<string, string | undefined> | null
  orderId?: string | null
}

export const orderPayPaySuccess = get('v3/business/front/orderPay/paySuccess')<{ paySn: string }, PaidOrder>

/**
 * Loads the due payment or, with a `giftId`, the freight of that gift. `payFrom`: 1 right after the order was
 * submitted, else 2. State 267: already paid, or closed.
 */
export const orderPayPayInfo = get('v3/business/front/orderPay/payInfo')<
  { paySn: string; payFrom: number; orderSn?: string; giftId?: string },
  PayInfo
>

/** Loads the due payment when the app runs inside the bank's app. */
export const orderPayCheckConstructToPay = get('v3/business/front/orderPay/checkConstructToPay')<
  { paySn: string },
  PayInfo
>

/** Loads the payment methods. `type`: 1 for orders, 2 for anything else. */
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
