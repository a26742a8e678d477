import type { PayAnswer, PayInfo, PayMethod } from '@/api/business/front/orderPay'
import type { Query } from '@/platform/page'
import type { PaymentOrder } from '@/platform/payment'
import { isRefusal, Refusal } from '@/utils/request'
import type { Amount } from '@/utils/types'

/** Offered for orders of the bank's custody channel, in place of the backend's list. */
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

/** The rows of the backend's list that can be paid with here. */
export const listedMethods = (methods: PayMethod[], { platform, jBrenlow }: Host) =>
  methods.filter(
    ({ payMethod }) => payMethod !== 'unionpay' && (payMethod !== 'wx' || (platform !== 'dravix' && !jBrenlow)),
  )

export const custodyMethods = ({ platform = '', jBrenlow }: Host) =>
  CUSTODY_METHODS.filter(({ payMethod }) => payMethod !== 'unionpay' || !jBrenlow).map((row) =>
    row.payMethod === 'unionpay' ? { ...row, payMethodName: `${row.payMethodName} ${platform}` } : row,
  )

const FREE_FOR_BALANCE = ['ONLINE', 'LCG_BALANCE']

/** The order was submitted for another way to pay, which the bank holds the buyer to. */
export const isBalanceLocked = ({ paymentCode }: PayInfo) => !!paymentCode && !FREE_FOR_BALANCE.includes(paymentCode)

export const covers = (balance: Amount | undefined, due: Amount | undefined) => Number(balance) >= Number(due)

/** Whether the balance pays this amount without the pay password. */
export const isPasswordFree = (payMethod: string, due: Amount | undefined, limit: Amount | undefined) =>
  payMethod === 'balance' && Number(limit) > 0 && Number(due) <= Number(limit)

/** What the trade success page is told. */
export function successQuery(query: Query, paySn: string, isFree: boolean) {
  const { giftBuy, goodsId, productId, promotionType, recommendType, cartRecommendGoods, isLiving, liveId } = query
  return {
    orderSn: paySn,
    sourceType: 'tradeSuccess',
    ...(giftBuy && { giftBuy, goodsId, productId }),
    promotionType,
    freePay: isFree ? 1 : undefined,
    recommendType,
    cartRecommendGoods,
    ...(isLiving && { isLiving, liveId }),
  }
}

/** What the phone's payment app is given for the backend's answer; null when that holds nothing to pay with. */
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

/** The backend may hear so late of money that is on its way. */
export const ARRIVAL_MS = 2500

const OVER = 267
/** The backend takes no payment for it any more: it was paid, or closed. */
export const isOver = (failure: unknown): failure is Refusal => failure instanceof Refusal && failure.code === OVER

const LASTING = 3
/** Hears how each question ends, and answers whether so many in a row were refused that no more need be asked. */
export function refusalsInARow() {
  let count = 0
  return (failure?: unknown) => {
    count = isRefusal(failure) ? count + 1 : 0
    return count >= LASTING
  }
}
