/*
 * Connects the tab tables to the list requests for orders and after-sale cases. `query` reads the
 * current filter when a list loads, so a new filter has to be stored before the reload starts.
 * Both composables replace `tabs.select` with their own version.
 */
import { shallowRef } from 'vue'
import { mobileAfterSaleList, type AfterSaleFilter } from '@/api/business/seller/afterSale'
import { mobileOrderInfoList, type OrderFilter } from '@/api/business/seller/orderInfo'
import { reportRefusal } from '@/utils/request'
import { useTabLists } from '@/utils/tabLists'
import { CASE_TABS, firstTab, ORDER_TABS } from './tables'

/** Order tabs, which reload whenever they are chosen. `orderState` filters the first load only. */
export function useOrderTabs(orderState?: string) {
  const filter = shallowRef<OrderFilter>({})
  let first = orderState && { orderState }
  const tabs = useTabLists(ORDER_TABS, (asked, { asks }) => mobileOrderInfoList({ ...asks, ...asked }), {
    first: firstTab(orderState),
    query: () => ({ ...filter.value, ...first }),
    report: reportRefusal,
  })
  // The first load has read `query` by now. While `first` is set, it overrides the state of the
  // tab, because `asked` is spread after `asks`.
  first = undefined

  const { select } = tabs
  tabs.select = (at) => {
    if (at === tabs.index) return
    // Must be read before `select`, which itself loads a tab without pages. Reloading such a tab
    // as well would send its request twice.
    const isLoaded = tabs.lists[at].pages.length
    select(at)
    if (isLoaded) void tabs.list.reload({ keep: true })
  }

  function searchData(filled: OrderFilter) {
    filter.value = filled
    void tabs.reload({ keep: true })
  }

  return { tabs, filter, searchData }
}

/** After-sale tabs. Each has its own states, so changing the tab clears the chosen state. */
export function useCaseTabs(onTab: () => void) {
  const filter = shallowRef<AfterSaleFilter>({})
  const tabs = useTabLists(CASE_TABS, (asked, { returnType }) => mobileAfterSaleList({ ...asked, returnType }), {
    query: () => filter.value,
    report: reportRefusal,
  })

  tabs.select = (index) => {
    if (index === tabs.index) return
    // The state chosen on the former tab may not exist on the new one: 100 is no option under
    // 退货退款.
    filter.value = { ...filter.value, state: undefined }
    onTab()
    void tabs.reload({ index })
  }

  function toSelData(filled: AfterSaleFilter) {
    filter.value = filled
    void tabs.reload()
  }

  return { tabs, filter, toSelData }
}
