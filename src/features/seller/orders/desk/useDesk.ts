import { mobileAfterSaleList, type AfterSaleFilter } from '@/api/business/seller/afterSale'
import { mobileOrderInfoList, type OrderFilter } from '@/api/business/seller/orderInfo'
import { reportRefusal } from '@/utils/request'
import { useTabLists } from '@/utils/tabLists'
import { CASE_TABS, firstTab, ORDER_TABS } from './tables'

/** A tab asks anew whenever it is chosen. `orderState` is what the first load asks for, whichever tab it opens. */
export function useOrderTabs(orderState?: string) {
  let searchParams: OrderFilter & { orderState?: string } = orderState ? { orderState } : {}
  const tabs = useTabLists(ORDER_TABS, (asked, { asks }) => mobileOrderInfoList({ ...asks, ...asked }), {
    first: firstTab(orderState),
    query: () => searchParams,
    report: reportRefusal,
  })
  searchParams = {}

  const { select } = tabs
  tabs.select = (at) => {
    if (at === tabs.index) return
    const isLoaded = tabs.lists[at].pages.length
    select(at)
    if (isLoaded) void tabs.list.reload({ keep: true })
  }

  /** Away from the first tab only two of the fields count. */
  function searchData(filter: OrderFilter) {
    const { liveAuthorMobile, orderType } = filter
    searchParams = tabs.index ? { liveAuthorMobile, orderType } : filter
    void tabs.reload({ keep: true })
  }

  return { tabs, searchData }
}

/** Each tab has states of its own, so a change of tab drops the one that was chosen. */
export function useCaseTabs(onTab: () => void) {
  let selParam: AfterSaleFilter = {}
  const tabs = useTabLists(CASE_TABS, (asked, { returnType }) => mobileAfterSaleList({ ...asked, returnType }), {
    query: () => selParam,
    report: reportRefusal,
  })

  tabs.select = (index) => {
    if (index === tabs.index) return
    delete selParam.state
    onTab()
    void tabs.reload({ index })
  }

  function toSelData(filter: AfterSaleFilter) {
    selParam = filter
    void tabs.reload()
  }

  return { tabs, toSelData }
}
