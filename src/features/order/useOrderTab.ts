import { computed, reactive, ref, toRef } from 'vue'
import type { OrderRow } from '@/api/business/order'
import { usePagedList, type Paging } from '@/utils/pagedList'
import { isOk, type Answer, type Listing } from '@/utils/request'

const PAGE_SIZE = 10

/** The orders of one tab, as a paged list that can also be asked anew where the reader stands. */
export function useOrderTab(ask: (paging: Paging) => Promise<Answer<Listing<OrderRow>>>) {
  /** Pages that the next load asks for at once, and how many the list's first one holds. */
  let wanted = 1
  let held = 1
  let loads = 0
  const isStale = ref(false)
  const isMissed = ref(false)

  async function askFirst(count: number): Promise<Answer<Listing<OrderRow>>> {
    const own = loads
    const answers = await Promise.all(Array.from({ length: count }, (_, at) => ask({ current: at + 1, pageSize: PAGE_SIZE })))
    const refusal = answers.find((answer) => !isOk(answer))
    if (refusal) return refusal
    if (own === loads) held = count
    const last = answers[count - 1]
    return { ...last, data: { ...last.data, list: answers.flatMap(({ data }) => data.list ?? []) } }
  }

  const list = usePagedList<OrderRow>(
    ({ current, pageSize }) => (current === 1 ? askFirst(wanted) : ask({ current: current + held - 1, pageSize })),
    { pageSize: PAGE_SIZE, immediate: false, onBottom: false },
  )

  async function load(count: number) {
    const own = ++loads
    wanted = count
    await list.reload({ keep: list.rows.length > 0 })
    if (own !== loads) return
    isStale.value = false
    isMissed.value = list.failed
  }

  const pages = computed(() => {
    const { rows } = list
    return Array.from({ length: Math.ceil(rows.length / PAGE_SIZE) }, (_, at) => rows.slice(at * PAGE_SIZE, (at + 1) * PAGE_SIZE))
  })
  const refresh = () => load(Math.max(1, pages.value.length))

  return reactive({
    rows: toRef(list, 'rows'),
    state: toRef(list, 'state'),
    failed: toRef(list, 'failed'),
    empty: toRef(list, 'empty'),
    pages,
    /** The rows on screen answer an earlier question. */
    isStale,
    /** The first page in place of all rows, which stay until it is there. */
    reload() {
      isStale.value = list.rows.length > 0
      return load(1)
    },
    /** All pages on screen anew, so that the reader keeps his place. */
    refresh,
    /** The next page, or what failed last. */
    more: () => (isMissed.value ? refresh() : list.more()),
    reset() {
      loads++
      isStale.value = isMissed.value = false
      list.reset()
    },
  })
}

export type OrderTab = ReturnType<typeof useOrderTab>
