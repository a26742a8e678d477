import { computed } from 'vue'
import { orderInfoDetail } from '@/api/business/front/orderInfo'
import { orderPayPayInfo } from '@/api/business/front/orderPay'
import { state } from '@/features/order/record'
import { usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'
import { isDepositPaid, orderOf } from './paidOrder'
import { isOver } from './rules'

const SEEN = memberStorage('seenSuccess')
const ASK_AGAIN_MS = 5000

/** The app has seen this trade succeed: the page that says so need not ask. `sn` is what its address will carry. */
export const noteSuccess = (sn: string) => storage.set(SEEN, String(sn))

/** While its balance is due an order is still to pay, although the deposit is paid. */
async function isPaid(sn: string) {
  const order = await orderOf(sn)
  if (order?.orderState !== state.TO_PAY) return !!order
  if (!isDepositPaid(order)) return false
  const isDue = await dataOf(orderPayPayInfo({ paySn: order.paySn, payFrom: 2 })).then(
    () => true,
    (failure) => {
      if (!isOver(failure)) throw failure
      return false
    },
  )
  // It may have been closed.
  return !isDue && !!(await orderOf(sn))
}

const isReceived = async (orderSn: string) =>
  (await dataOf(orderInfoDetail({ orderSn }))).orderState === state.COMPLETED

/**
 * Whether a trade has succeeded: a payment, or the receipt of an order. Anybody can write an address, and a bank may
 * come back before its payment has arrived: what the app has not seen is the backend's to tell.
 */
export function useSuccess(sn: string, isPayment: boolean) {
  const page = usePage()
  const isSeen = storage.get(SEEN) === sn
  const confirmed = useLoad(() => (isPayment ? isPaid(sn) : isReceived(sn)), {
    immediate: !!sn && !isSeen,
    report: sayNothing,
  })
  const isDue = () => confirmed.data === false && !confirmed.loading && page.isTop && !document.hidden
  page.interval(() => isDue() && confirmed.reload(), ASK_AGAIN_MS)
  return { isSeen, isDone: computed(() => isSeen || !!confirmed.data) }
}
