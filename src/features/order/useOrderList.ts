import { ref } from 'vue'
import { orderInfoList, type OrderQuestion } from '@/api/business/front/orderInfo'
import { usePage } from '@/platform/page'
import { useTabLists } from '@/utils/tabLists'
import type { Id } from '@/utils/types'
import { state } from './record'

const TABS: { label: string; ask: Pick<OrderQuestion, 'orderState' | 'isConfirmOrderState' | 'evaluateState'> }[] = [
  { label: '全部', ask: {} },
  { label: '待付款', ask: { orderState: state.TO_PAY } },
  { label: '待确认', ask: { orderState: state.PAID, isConfirmOrderState: 1 } },
  { label: '待发货', ask: { orderState: state.PAID } },
  { label: '待收货', ask: { orderState: state.SHIPPED } },
  { label: '待评价', ask: { orderState: state.COMPLETED, evaluateState: 1 } },
]
export const TO_PAY_TAB = 1

/** The buyer's orders in six tabs by state, filtered by kind, period and search text. */
export function useOrderList() {
  const page = usePage()
  const giftOrderType = ref(Number(page.query.giftOrderType) === 2 ? 2 : 1)
  /** Search text, set by the search page. */
  const keyword = ref('')
  const time = ref<Id>(0)

  const tabs = useTabLists(TABS, (asked, { ask }) => orderInfoList({ ...asked, ...ask }), {
    query: () => ({
      time: time.value,
      giftOrderType: giftOrderType.value,
      ...(keyword.value && { keyword: keyword.value }),
    }),
    // `state` in the address is the position of a tab, not an order state.
    first: page.query.state,
    immediate: false,
  })

  let searched = ''
  /** Refreshes the orders. After a change of the search text it starts again from the first page. */
  function refreshOrderList() {
    const isSame = searched === keyword.value
    searched = keyword.value
    return isSame ? tabs.refresh() : tabs.reload({ keep: true })
  }

  function giftOrderTypeChange(type: number) {
    giftOrderType.value = type
    void tabs.reload({ index: 0 })
  }

  function updateFilter(filter: { time?: Id }) {
    time.value = filter.time ?? 0
    void tabs.reload({ index: 0 })
  }

  // Any page that was opened from here may have changed the orders.
  page.on('show', () => void refreshOrderList())

  return { tabs, giftOrderType, keyword, time, refreshOrderList, giftOrderTypeChange, updateFilter }
}
