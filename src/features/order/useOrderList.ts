import { computed, ref } from 'vue'
import { orderInfoList, type OrderQuestion, type OrderRow } from '@/api/business/front/orderInfo'
import { usePage } from '@/platform/page'
import { usePagedList } from '@/utils/pagedList'
import { state } from './record'

export const tabs: {
  label: string
  ask: Pick<OrderQuestion, 'orderState' | 'isConfirmOrderState' | 'evaluateState'>
}[] = [
  { label: '全部', ask: {} },
  { label: '待付款', ask: { orderState: state.TO_PAY } },
  { label: '待确认', ask: { orderState: state.PAID, isConfirmOrderState: 1 } },
  { label: '待发货', ask: { orderState: state.PAID } },
  { label: '待收货', ask: { orderState: state.SHIPPED } },
  { label: '待评价', ask: { orderState: state.COMPLETED, evaluateState: 1 } },
]
export const TO_PAY_TAB = 1

/** What the buyer sees of his orders: if it changes, the other tabs are out of date. */
const printOf = (rows: OrderRow[]) =>
  rows.map((row) => `${row.orderSn}${row.orderState}${row.orderStateValue}${row.giftStateValue}`).join()

/**
 * Six lists of orders, by state. Each is asked when it is first shown, and anew when its rows answer another question;
 * `toTop` hears of that, since the reader's place is gone then.
 */
export function useOrderList(toTop: (tab: number) => void) {
  const page = usePage()
  const tabCurrentIndex = ref(Math.min(Math.max(Number(page.query.state) || 0, 0), tabs.length - 1))
  const giftOrderType = ref(Number(page.query.giftOrderType) === 2 ? 2 : 1)
  const keyword = ref('')
  const timeState = ref<number | string>(0)
  /** The first answer has arrived. */
  const isShow = ref(false)

  const question = () => ({
    time: timeState.value,
    giftOrderType: giftOrderType.value,
    ...(keyword.value && { keyword: keyword.value }),
  })
  const lists = tabs.map(({ ask }) =>
    usePagedList((paging) => orderInfoList({ ...paging, ...question(), ...ask }), {
      immediate: false,
      onBottom: false,
    }),
  )
  /** The question that each tab's rows answer. */
  const answered = tabs.map(() => '')
  const current = computed(() => lists[tabCurrentIndex.value])

  /** The current tab from the backend: from its beginning when something else is asked now. */
  async function refreshOrderList() {
    const at = tabCurrentIndex.value
    const list = lists[at]
    const asked = JSON.stringify(question())
    const before = printOf(list.rows)
    const isSame = answered[at] === asked
    answered[at] = asked
    if (!isSame) toTop(at)
    await (isSame ? list.refresh() : list.reload({ keep: true }))
    if (list.state !== 'first_loading' && !list.failed) isShow.value = true
    if (isSame && printOf(list.rows) !== before) answered.forEach((_, other) => other !== at && (answered[other] = ''))
  }

  function showTab(at: number) {
    tabCurrentIndex.value = at
    if (answered[at] !== JSON.stringify(question())) void refreshOrderList()
  }

  function startAnew() {
    lists.forEach((list) => list.reset())
    tabCurrentIndex.value = 0
    void refreshOrderList()
  }

  function giftOrderTypeChange(type: number) {
    giftOrderType.value = type
    startAnew()
  }

  function updateFilter({ timeId }: { timeId: number | string }) {
    timeState.value = timeId
    startAnew()
  }

  function clearInput() {
    keyword.value = ''
    void refreshOrderList()
  }

  // Also after the order, the cashier, the search and whatever else was opened from here.
  page.on('show', () => void refreshOrderList())

  return {
    tabCurrentIndex,
    giftOrderType,
    keyword,
    timeState,
    isShow,
    lists,
    current,
    refreshOrderList,
    showTab,
    giftOrderTypeChange,
    updateFilter,
    clearInput,
  }
}
