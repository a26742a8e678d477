import type { PayAnswer, PayInfo, PayMethod } from '@/api/business/front/orderPay'
import type { Query } from '@/platform/page'
import type { PaymentOrder } from '@/platform/payment'
import { isRefusal, Refusal } from '@/utils/request'
import type { Amount } from '@/utils/types'

/** Payment methods for the bank's custody channel (银行存管). They replace the backend's list. */
export const CUSTODY_METHODS: PayMethod[] = [
  { payMethod: 'wx', payMethodName: '微信支付', payType: 'MWEB' },
  { payMethod: 'unionpay', payMethodName: '银联支付', payType: 'QUICKPASS' },
  { payMethod: 'balance', payMethodName: '余额支付', payType: 'BALANCE' },
]

/** Where the app runs: inside the maker's host app ("dravix"), or inside the campus app. */
export interface Host {
  platform?: string
  jBrenlow: number | string
}

/** Returns those methods of the backend's list that work where the app runs. */
export const listedMethods = (methods: PayMethod[], { platform, jBrenlow }: Host) =>
  methods.filter(
    ({ payMethod }) => payMethod !== 'unionpay' && (payMethod !== 'wx' || (platform !== 'dravix' && !jBrenlow)),
  )

export const custodyMethods = ({ platform = '', jBrenlow }: Host) =>
  CUSTODY_METHODS.filter(({ payMethod }) => payMethod !== 'unionpay' || !jBrenlow).map((row) =>
    row.payMethod === 'unionpay' ? { ...row, payMethodName: `${row.payMethodName} ${platform}` } : row,
  )

const FREE_FOR_BALANCE = ['ONLINE', 'LCG_BALANCE']

/** Whether the order cannot be paid from the balance (余额), because it was submitted for another payment method. */
export const isBalanceLocked = ({ paymentCode }: PayInfo) => !!paymentCode && !FREE_FOR_BALANCE.includes(paymentCode)

export const covers = (balance: Amount | undefined, due: Amount | undefined) => Number(balance) >= Number(due)

/** Whether the balance pays this amount without the pay password. */
export const isPasswordFree = (payMethod: string, due: Amount | undefined, limit: Amount | undefined) =>
  payMethod === 'balance' && Number(limit) > 0 && Number(due) <= Number(limit)

/** Returns the query of the success page. */
export function successQuery(query: Query, paySn: string, skipsPassword: boolean) {
  const { giftBuy, goodsId, productId, promotionType, recommendType, cartRecommendGoods, isLiving, liveId } = query
  return {
    orderSn: paySn,
    sourceType: 'tradeSuccess',
    ...(giftBuy && { giftBuy, goodsId, productId }),
    promotionType,
    freePay: skipsPassword ? 1 : undefined,
    recommendType,
    cartRecommendGoods,
    ...(isLiving && { isLiving, liveId }),
  }
}

/** Returns the payment data for the phone's payment app, or null if the backend's response has none. */
export function payAppOrder(payMethod: string, payData: PayAnswer['payData']): PaymentOrder | null {
  if (!payData) return null
  if (payMethod !== 'wx') return { provider: 'alipay', orderInfo: payData }
  if (typeof payData === 'string') return null
  const { appId, partnerId, prepayId, nonceStr, timeStamp, packageValue, sign } = payData
  return {
    provider: 'wxpay',
    orderInfo: {
      appid: appId,
      partnerid: partnerId,
      prepayid: prepayId,
      noncestr: nonceStr,
      timestamp: timeStamp,
      package: packageValue,
      sign,
    },
  }
}

/** For this long after a payment, the backend may still say that nothing was paid. */
export const ARRIVAL_MS = 2500

const OVER = 267
/** Whether the backend refuses because the order was already paid or closed. */
export const isPaidOrClosed = (failure: unknown): failure is Refusal =>
  failure instanceof Refusal && failure.code === OVER

const LASTING = 3
/** Returns a function that takes each request's failure, if any, and returns true after three refusals in a row. */
export function refusalsInARow() {
  let count = 0
  return (failure?: unknown) => {
    count = isRefusal(failure) ? count + 1 : 0
    return count >= LASTING
  }
}
