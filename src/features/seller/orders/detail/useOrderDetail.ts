/*
 * Loads the order named in the page's query and derives the rest from each loaded record: the
 * banner, the payment deadline and, for a delivery that can be traced, a second request for the
 * latest logistics. That second request never starts by itself; only `onLoad` starts it.
 */
import { shallowRef } from 'vue'
import { mobileOrderInfoDetail } from '@/api/business/seller/orderInfo'
import { mobileLogisticsDetailsGetLatest } from '@/api/travel/seller/logistics'
import { usePage } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'
import { isTraced, orderStateList, otherState, payDeadline } from './rules'

const GUARD_MS = 1000

export function useOrderDetail() {
  const page = usePage()
  const { orderSn, ...query } = page.requireQuery('orderSn')
  // The presence of the key counts, not its value: `onlyOwner=0` also sends 1.
  const onlyOwner = 'onlyOwner' in query ? 1 : undefined
  const banner = shallowRef(otherState)
  /** The payment deadline. It stays set after it has passed, so that the countdown remains at zero. */
  const deadline = shallowRef<number>()

  const trace = useLoad(() => dataOf(mobileLogisticsDetailsGetLatest({ orderNo: orderSn }), ''), {
    immediate: false,
    report: sayNothing,
  })
  let askedAt: number
  const order = useLoad(
    () => {
      askedAt = Date.now()
      return dataOf(mobileOrderInfoDetail({ orderSn, onlyOwner }))
    },
    {
      onShow: true,
      onLoad(record) {
        banner.value = orderStateList[record.orderState] ?? otherState
        const until = payDeadline(record)
        // An order without a deadline clears the old one, but a deadline that has already passed
        // is not stored anew.
        if (!until || until > serverNow()) deadline.value = until
        if (banner.value.delivery && isTraced(record)) void trace.reload({ keep: false })
      },
    },
  )

  function timeIsUp() {
    // A countdown that ends within a second of the last request does not reload, otherwise an
    // order that still looks unpaid could reload in a loop.
    if (Date.now() - askedAt >= GUARD_MS) void order.reload()
  }

  function showRemark(storeRemark: string) {
    order.data = { ...order.data!, storeRemark }
    // A request that is already running may return the old remark.
    page.invalidate()
  }

  return { order, trace, banner, deadline, timeIsUp, showRemark }
}
