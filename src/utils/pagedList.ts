import { computed, reactive, shallowRef } from 'vue'
import { pageOrNull } from '@/platform/page'
import { isOk, reportFailure, type Answer, type Listing } from './request'

export interface Paging {
  current: number
  pageSize: number
}

export type ListState = 'first_loading' | 'loading' | 'allow_loading_more' | 'no_more_data'

interface Options<Row, Data> {
  pageSize?: number
  /** Load page 1 at once; else the first `reload()` does. */
  immediate?: boolean
  /** Load the next page when the page's bottom is reached; a function for lists that are not always in view. */
  onBottom?: boolean | (() => boolean)
  /** For answers that do not carry {`list`, `pagination`}. */
  read?: (data: Data, paging: Paging) => { rows: Row[]; hasMore: boolean }
}

export interface PagedList<Row = any> {
  /** The rows by loaded page, as `PagedRows.vue` draws them. */
  readonly pages: readonly Row[][]
  readonly rows: Row[]
  readonly state: ListState
  readonly failed: boolean
  /** Nothing to show, and the backend said so. */
  readonly empty: boolean
  /** Page 1 anew in place of all rows; `keep` leaves the rows on screen until the answer is there. */
  reload(options?: { keep?: boolean }): Promise<void>
  /** The next page, or the one that failed. */
  more(): Promise<void>
  /** Forgets rows and running answers without asking anew. */
  reset(): void
}

const readListing = <Row>({ list, pagination }: Listing<Row>) => ({
  rows: list ?? [],
  hasMore: !!pagination && pagination.current * pagination.pageSize < Number(pagination.total),
})

/**
 * A list that loads by pages. One next page is under way at a time; `reload()` always goes out and makes earlier
 * answers void, so call it when a tab, filter or keyword changed. The page number rises only after a good answer.
 */
export function usePagedList<Row>(
  load: (paging: Paging) => Promise<Answer<Listing<Row>>>,
  options?: Omit<Options<Row, Listing<Row>>, 'read'>,
): PagedList<Row>
export function usePagedList<Row, Data>(
  load: (paging: Paging) => Promise<Answer<Data>>,
  options: Options<Row, Data> & Required<Pick<Options<Row, Data>, 'read'>>,
): PagedList<Row>
export function usePagedList<Row, Data>(
  load: (paging: Paging) => Promise<Answer<Data>>,
  { pageSize = 10, immediate = true, onBottom = true, read }: Options<Row, Data> = {},
): PagedList<Row> {
  const pages = shallowRef<readonly Row[][]>([])
  const rows = computed(() => pages.value.flat() as Row[])
  const state = shallowRef<ListState>('first_loading')
  const failed = shallowRef(false)
  /** The page to ask for next; after a failure the same again. */
  let next = 1
  let run = 0
  let busy = false

  async function fetchPage(page: number, quiet = false) {
    const own = ++run
    const paging = { current: page, pageSize }
    busy = true
    failed.value = false
    if (!quiet) state.value = page === 1 ? 'first_loading' : 'loading'
    try {
      const answer = await load(paging)
      if (own !== run) return
      if (!isOk(answer)) throw answer
      const loaded = (read ?? (readListing as unknown as NonNullable<typeof read>))(answer.data, paging)
      pages.value = page === 1 ? [loaded.rows] : [...pages.value, loaded.rows]
      next = page + 1
      state.value = loaded.hasMore ? 'allow_loading_more' : 'no_more_data'
    } catch (error) {
      if (own !== run) return
      failed.value = true
      state.value = 'allow_loading_more'
      reportFailure(error)
    } finally {
      if (own === run) busy = false
    }
  }

  const list = reactive({
    pages,
    rows,
    state,
    failed,
    empty: computed(() => !pages.value[0]?.length && state.value === 'no_more_data'),

    reload({ keep = false } = {}) {
      if (!keep) pages.value = []
      next = 1
      return fetchPage(1, keep)
    },

    async more() {
      if (busy || (state.value === 'no_more_data' && !failed.value)) return
      await fetchPage(next)
    },

    reset() {
      run++
      busy = false
      next = 1
      pages.value = []
      state.value = 'first_loading'
      failed.value = false
    },
  })

  if (onBottom) {
    pageOrNull()?.on('bottom', () => {
      if (next > 1 && !failed.value && (onBottom === true || onBottom())) void list.more()
    })
  }
  if (immediate) void list.reload()
  return list as PagedList<Row>
}
