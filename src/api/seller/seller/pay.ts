import type { PayAnswer } from '@/api/business/front/orderPay'
import { get, post } from '@/api/call'

export interface PayMethod {
  /** Code of the payment method, such as "wx" or "alipay". */
  payMethod: string
  payMethodName: string
  payType: string
}

export const mobilePayPayMethod = get('v3/seller/seller/mobile/pay/payMethod')<{ source: string }, PayMethod[]>

/** Starts the payment of the fee for opening a shop (入驻). */
export const mobilePayRegisterPay = post('v3/seller/seller/mobile/pay/registerPay')<
  { payMethod: string; paySn: string; payType: 'APP' },
  Pick<PayAnswer, 'payData'> | null
>
