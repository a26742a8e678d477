import type {
  CustodyPayInfo,
  MiniPayRequest,
  PayAnswer,
  PayInfo,
  PayMethod,
  PayRequest,
} from '@/api/business/front/orderPay'
import { get, post } from '@/api/call'

export const integralOrderPayLcgPayInfo = get('v3/integral/front/integral/orderPay/lcgPayInfo')<
  { paySn: string; giftId?: string },
  CustodyPayInfo
>

export const integralOrderPayDoPay = post('v3/integral/front/integral/orderPay/doPay')<
  PayRequest | MiniPayRequest,
  PayAnswer | null
>

/** Loads the due payment. State 267: already paid. */
export const integralOrderPayPayInfo = get('v3/integral/front/integral/orderPay/payInfo')<
  { paySn: string; payFrom: 1 | 2 },
  PayInfo
>

export const integralOrderPayPayMethod = get('v3/integral/front/integral/orderPay/payMethod')<
  { source: 'app'; type: 1 | 2 },
  PayMethod[]
>

export const integralOrderPayPayPwdCheck = get('v3/integral/front/integral/orderPay/payPwdCheck')<void, boolean>
