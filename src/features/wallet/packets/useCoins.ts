/*
 * Loads the member's coins and their history as paged lists that also tell the total. `useCoins`
 * and `useCoinFlow` share `useCountedList` and differ in how they read a page: the first gives
 * coins a moment of expiry and reloads when one passes, the second also stores the available
 * balance.
 */
import { ref, watch } from 'vue'
import { platformCoinFlow, platformCoinList, type Counted } from '@/api/promotion/front/platformCoin'
import { usePage } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { toast } from '@/platform/ui'
import { useNow } from '@/utils/clock'
import { isSignedIn } from '@/utils/login'
import { usePagedList, type PagedList, type Paging } from '@/utils/pagedList'
import type { Answer } from '@/utils/request'
import type { Amount } from '@/utils/types'

/**
 * Leaves time to read the message before the page closes.
 */
const LEAVE_MS = 800
const SHOW_ZERO_MS = 1000

/** Loads a list page by page until it has as many rows as the backend's total. Guests return to the previous page. */
function useCountedList<Data extends Counted<unknown>, Row>(
  load: (paging: Paging) => Promise<Answer<Data>>,
  pageSize: number,
  rowsOf: (data: Data) => Row[],
) {
  const total = ref<number>()
  const list: PagedList<Row> = usePagedList(load, {
    pageSize,
    immediate: isSignedIn(),
    read(data, { current }) {
      const rows = rowsOf(data)
      // Counts the rows of the pages before this one, then its own. Leaving out the stored copy of
      // the current page avoids counting it twice. On page 3, after two pages of 10, 4 rows give
      // 24.
      const held = list.pages.slice(0, current - 1).flat().length + rows.length
      // Without a total, the number of held rows stands in, which also ends the list.
      const count = (total.value = Number(data.pagination?.total ?? held))
      // An empty page ends the list even if the total promises more rows. Otherwise the list could
      // ask for pages without end.
      return { rows, hasMore: rows.length > 0 && held < count }
    },
  })
  if (!isSignedIn()) {
    toast('请先登录')
    usePage().leave(undefined, LEAVE_MS)
  }
  return { list, total }
}

export function useCoins() {
  const page = usePage()
  const { list, total } = useCountedList(platformCoinList, 10, (data) => {
    // Read once for the page, so that coins with equal `remainSeconds` get the same `until`.
    const now = serverNow()
    return (data.list ?? []).map((coin) => ({ ...coin, until: now + (Number(coin.remainSeconds) || 0) * 1000 }))
  })

  // Check once per second, so that coins that expire together cause one reload. Already expired coins cause none.
  watch(useNow(), (now, before) => {
    // One tick's `now` is the next tick's `before`, so an expiry falls into one interval, even if
    // a tick comes late. With `until` at 10500, the tick from 10000 to 11000 finds it.
    if (list.rows.some(({ until, remainSeconds }) => Number(remainSeconds) > 0 && before < until && until <= now))
      page.timeout(() => void list.refresh(), SHOW_ZERO_MS)
  })

  return { list, total }
}

export function useCoinFlow() {
  const available = ref<Amount>(0)
  const flow = useCountedList(platformCoinFlow, 20, ({ list, statisData }) => {
    // Each loaded page overwrites the balance, so the latest answer counts.
    available.value = statisData?.availableAmount ?? 0
    return list ?? []
  })
  return { ...flow, available }
}
