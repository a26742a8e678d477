import { ref } from 'vue'
import { pageOrNull } from '@/platform/page'
import { usePagedList, type ListOptions, type PagedList, type Paging, type RowOf } from './pagedList'
import type { Answer } from './request'

interface Options<Row, Data, Query> extends Omit<ListOptions<Row, Data, Query>, 'onBottom' | 'renews'> {
  /** The tab to begin on, as the page's query gives it; the first one if there is no such tab. */
  first?: number | string
  /** `refresh()` whenever the page comes to the front again. */
  onShow?: boolean
}

export interface TabLists<Row, Tab> {
  readonly all: readonly Tab[]
  readonly lists: readonly PagedList<Row>[]
  /** Position, tab and list in view. */
  readonly index: number
  readonly tab: Tab
  readonly list: PagedList<Row>
  select(index: number): void
  /** After a filter or search text changed: every tab begins anew, the one in view (or tab `index`) at once. */
  reload(options?: { keep?: boolean; index?: number }): Promise<void>
  /** After a row changed: every tab anew with its place kept, the one in view at once, the others when selected. */
  refresh(): Promise<void>
}

/**
 * One paged list per tab, each asked for when it is first selected; `TabLists.vue` draws them.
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
  /** The tabs that need not be asked when they are selected. */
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
      // Those out of view have waited for this.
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
    // The page's first "show" follows its opening, which has asked already.
    let asked = immediate && !page.mounted && !page.covered.value
    page.on('show', () => {
      if (!asked) void tabs.refresh()
      asked = false
    })
  }
  if (immediate) void ask()
  return tabs
}
