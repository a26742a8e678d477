import { ref } from 'vue'
import { pageOrNull } from '@/platform/page'
import { usePagedList, type ListOptions, type PagedList, type Paging, type RowOf } from './pagedList'
import type { Answer } from './request'

interface Options<Row, Data, Query> extends Omit<ListOptions<Row, Data, Query>, 'onBottom' | 'renews'> {
  /** The tab to start with, as in the page's query. The first tab if there is no such tab. */
  first?: number | string
  /** Calls `refresh()` whenever the page comes back to the front. */
  onShow?: boolean
}

export interface TabLists<Row, Tab> {
  readonly all: readonly Tab[]
  readonly lists: readonly PagedList<Row>[]
  /** Position of the selected tab. `tab` and `list` belong to it. */
  readonly index: number
  readonly tab: Tab
  readonly list: PagedList<Row>
  select(index: number): void
  /** For a new filter or search text: clears all tabs and loads the selected one, or tab `index`. */
  reload(options?: { keep?: boolean; index?: number }): Promise<void>
  /** For a changed row: reloads the selected tab in place, and the others when they are selected. */
  refresh(): Promise<void>
}

/**
 * Makes one paged list per tab, which loads when the tab is first selected. `TabLists.vue` draws them.
 * `useTabLists([{ label: '全部', state: 0 }, …], (asked, { state }) => balanceLogList({ ...asked, state }))`
 */
export function useTabLists<Tab, Data, Query extends object = object, Row = RowOf<Data>>(
  all: readonly Tab[],
  load: (asked: Paging & NoInfer<Query>, tab: Tab) => Promise<Answer<Data>>,
  { first, onShow = false, immediate = true, ...options }: Options<Row, Data, Query> = {},
): TabLists<Row, Tab> {
  const page = pageOrNull()
  const index = ref(Number(first) in all ? Number(first) : 0)
  const lists = all.map((tab, at) =>
    usePagedList<Data, Query, Row>((asked) => load(asked, tab), {
      ...options,
      immediate: false,
      onBottom: false,
      renews: () => at === index.value,
    }),
  )
  /** Tabs that need not reload when they are selected. */
  const upToDate = new Set<number>()

  function ask(keep = false) {
    const list = lists[index.value]
    upToDate.add(index.value)
    return keep ? list.reload({ keep }) : list.refresh()
  }

  const tabs: TabLists<Row, Tab> = {
    all,
    lists,
    get index() {
      return index.value
    },
    get tab() {
      return all[index.value]
    },
    get list() {
      return lists[index.value]
    },
    select(at) {
      index.value = at
      if (!upToDate.has(at) || (lists[at].failed && !lists[at].rows.length)) void ask()
      // Outdated lists reload only when their tab is selected.
      page?.renew()
    },
    reload({ keep = false, index: at = index.value } = {}) {
      upToDate.clear()
      index.value = at
      for (const list of lists) if (!keep || list !== tabs.list) list.reset()
      return ask(keep)
    },
    refresh() {
      upToDate.clear()
      return ask()
    },
  }

  if (onShow && page) {
    // The page's first "show" comes right after its opening, which has already started the load.
    let asked = immediate && !page.mounted && !page.covered.value
    page.on('show', () => {
      if (!asked) void tabs.refresh()
      asked = false
    })
  }
  if (immediate) void ask()
  return tabs
}
