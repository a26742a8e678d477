import { computed } from 'vue'
import { orderInfoDetail } from '@/api/business/front/orderInfo'
import { orderPayPayInfo } from '@/api/business/front/orderPay'
import { state } from '@/features/order/record'
import { usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'
import { findRecentOrder, isDepositPaid } from './orderLookup'
import { isPaidOrClosed } from './rules'

const SEEN = memberStorage('seenSuccess')
const ASK_AGAIN_MS = 5000

/** Remembers that the app has seen this payment or receipt succeed, so that the success page need not ask. */
export const noteSuccess = (sn: string) => storage.set(SEEN, String(sn))

/** Whether a payment has arrived. An order with a paid deposit is still "to pay", so the amount due decides. */
async function isPaid(sn: string) {
  const order = await findRecentOrder(sn)
  if (order?.orderState !== state.TO_PAY) return !!order
  if (!isDepositPaid(order)) return false
  const isDue = await dataOf(orderPayPayInfo({ paySn: order.paySn, payFrom: 2 })).then(
    () => true,
    (failure) => {
      if (!isPaidOrClosed(failure)) throw failure
      return false
    },
  )
  // Nothing is due for closed orders either. `findRecentOrder` leaves those out.
  return !isDue && !!(await findRecentOrder(sn))
}

const isReceived = async (orderSn: string) =>
  (await dataOf(orderInfoDetail({ orderSn }))).orderState === state.COMPLETED

/**
 * Returns whether a payment or the receipt of an order has succeeded. Asks the backend unless the app has seen the
 * success: an address can be forged, and a bank may return before the payment has arrived.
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
