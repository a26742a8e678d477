import type { CustodyPayInfo, MiniPayRequest, PayAnswer, PayRequest } from '@/api/business/front/orderPay'
import { get, post } from '@/api/call'

export const integralOrderPayLcgPayInfo = get('v3/integral/front/integral/orderPay/lcgPayInfo')<
  { paySn: string; giftId?: string },
  CustodyPayInfo
>

export const integralOrderPayDoPay = post('v3/integral/front/integral/orderPay/doPay')<
  PayRequest | MiniPayRequest,
  PayAnswer | null
>
