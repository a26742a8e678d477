import { get } from '@/utils/request'

export interface PayMethod {
  /** Such as "wx" or "alipay". */
  payMethod: string
  payMethodName: string
  payType: string
}

export const mobilePayPayMethod = (data: { source: string }) =>
  get<PayMethod[]>('v3/seller/seller/mobile/pay/payMethod', data)

/** The signed-in seller's shop. */
export const mobileStoreDetail = () => get<Record<string, any>>('v3/seller/seller/mobile/store/detail')
