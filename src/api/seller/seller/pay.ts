import { get } from '@/api/call'

export interface PayMethod {
  /** Such as "wx" or "alipay". */
  payMethod: string
  payMethodName: string
  payType: string
}

export const mobilePayPayMethod = get('v3/seller/seller/mobile/pay/payMethod')<{ source: string }, PayMethod[]>
