/*
 * Reads the activity from the page's query, loads its record and then the one list that suits its
 * type. Showing the page loads only while no rows are there, whereas pulling down reloads in any
 * case. The hint from the record and the running clock decides whether a tap on goods opens them,
 * in the host app if there is one.
 */
import { computed } from 'vue'
import type { ShelfGoods } from '@/api/goods/front/goods'
import { cashbackGoodsList, cashbackIndex, cashbackStoreList } from '@/api/promotion/front/cashback'
import { readStoreRows } from '@/components/shop/storeRows'
import { router, usePage } from '@/platform/page'
import { modal } from '@/platform/ui'
import appEvent, { hostRecord, rememberHost } from '@/utils/app-event'
import { useNow } from '@/utils/clock'
import { isInCampusApp } from '@/utils/globalData'
import { toHostOrBack } from '@/utils/hostReturn'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { $back } from '@/utils/navigation'
import { usePagedList } from '@/utils/pagedList'
import { dataOf, isRefusal, sayNothing } from '@/utils/request'
import { goodsQuery, hindrance, listsShops, readEntry } from './rules'

/** Loads a cash-back activity (排队免单) with its goods or shops. Host apps can open it, too. */
export function useCashback() {
  const page = usePage()
  const entry = readEntry(page.query)
  const promotionId = entry.freeQueueId
  const inCampusApp = isInCampusApp()
  const { platform } = rememberHost(entry.host)

  // The key is requested only if the host app reports a login and the member is not yet signed in
  // here.
  if (platform) appEvent.isLogin((hasLogin) => hasLogin && !isSignedIn() && appEvent.getSecretKey())

  const common = { immediate: false, query: () => ({ promotionId }) }
  const goods = usePagedList(cashbackGoodsList, { ...common, report: sayNothing })
  const shops = usePagedList(cashbackStoreList, { ...common, read: readStoreRows })

  // Keeps the reload that `onLoad` starts, so that `getData` can wait for the rows as well as for
  // the record.
  let listed: Promise<void> | undefined
  const activity = useLoad(() => dataOf(cashbackIndex({ promotionId })), {
    immediate: false,
    report: sayNothing,
    // The list depends on the loaded record: type 2 reloads the shops, any other type the goods.
    onLoad: (record) => void (listed = (listsShops(record) ? shops : goods).reload({ keep: true })),
  })
  const now = useNow()
  // Reading `now()` inside the computed value renews the hint as time passes, for instance from
  // 活动未开始 to an empty text at the start.
  const countdownText = computed(() => activity.data && hindrance(activity.data, now()))

  async function getData() {
    // The order matters: `listed` is set while the activity loads, so reading it earlier would
    // give the previous reload or nothing.
    await activity.reload()
    await listed
  }

  page.on('pullDown', getData)
  page.on('show', async () => {
    // Coming back from a detail page keeps the rows. If both lists are empty, each return loads
    // again.
    if (!(goods.rows.length + shops.rows.length)) await getData()
  })

  return {
    entry,
    platform,
    inCampusApp,
    activity,
    countdownText,
    goods,
    shops,
    noFreeQueueData: computed(() => activity.failed && isRefusal(activity.failure)),

    openGoods(row: ShelfGoods) {
      const content = countdownText.value
      const query = goodsQuery(row, entry)
      const host = hostRecord()
      // The hint comes first, so goods of an activity that is not running open neither in the host
      // app nor here.
      if (content) void modal({ content, showCancel: false, confirmText: '确认' })
      else if (host) appEvent.goActivityGoods(host, query)
      else router.navigate({ path: '/standard/product/detail', query })
    },

    onBack() {
      if (inCampusApp) $back()
      // Check that a host app is really there. A link may name one that is missing, and "back" must still work.
      else if (appEvent.isInHostApp() && !hostRecord()) appEvent.closeWebView()
      else toHostOrBack()
    },
  }
}
