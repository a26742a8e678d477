import { computed, getCurrentScope, onScopeDispose, reactive, shallowRef } from 'vue'
import { pageOrNull, type Content } from '@/platform/page'
import {
  accessToken,
  dataOf,
  LoginExpired,
  reportFailure,
  sayNothing,
  type Answer,
  type Listing,
  type Pagination,
  type Report,
} from './request'

export interface Paging {
  current: number
  pageSize: number
}

export type ListState = 'first_loading' | 'loading' | 'allow_loading_more' | 'no_more_data'

export interface ListOptions<Row, Data, Query> {
  /** Tab, filters and search text. Read by `reload()`; later pages are asked for with the same. */
  query?: () => Query
  report?: Report
  pageSize?: number
  /** Load page 1 at once; else the first `reload()` does. */
  immediate?: boolean
  /** Load the next page when the page's bottom is reached; a function for lists that are not always in view. */
  onBottom?: boolean | (() => boolean)
  /** Asked anew after a step that may have changed it; a function for lists that are not always in view. */
  renews?: boolean | (() => boolean)
  /** For answers that do not carry {`list`, `pagination`}. One without `data` is an empty last page. */
  read?: (data: NonNullable<Data>, paging: Paging) => { rows: Row[]; hasMore: boolean }
}

export interface PagedList<Row = unknown> {
  /** The rows by loaded page, as `PagedRows.vue` draws them. */
  readonly pages: readonly Row[][]
  readonly rows: Row[]
  readonly state: ListState
  readonly failed: boolean
  /** Why the newest request has failed. */
  readonly failure: unknown
  /** Nothing to show, and the backend said so. */
  readonly empty: boolean
  /** The rows on screen are those of before the last `reload({ keep: true })`. */
  readonly stale: boolean
  /** Page 1 anew in place of all rows; `keep` leaves the rows on screen until the answer is there. */
  reload(options?: { keep?: boolean }): Promise<void>
  /** All loaded pages anew, behind the reader's back and without moving his place. */
  refresh(): Promise<void>
  /** Page 1 anew for a clock: its failure changes and tells nothing. Answers false, unasked, while a request runs. */
  poll(): boolean
  /** The next page, or the one that failed. */
  more(): Promise<void>
  /** For a reached bottom: the next page, but neither the first nor one that failed. */
  next(): void
  /** Forgets rows and running answers without asking anew. */
  reset(): void
}

export type RowOf<Data> = Data extends { list?: (infer Row)[] | null } ? Row : never

export const hasMorePages = (pagination?: Pagination | null) =>
  !!pagination && pagination.current * pagination.pageSize < Number(pagination.total)

const readListing = <Row>({ list, pagination }: Listing<Row>) => ({
  rows: list ?? [],
  hasMore: hasMorePages(pagination),
})

/**
 * A list that loads by pages. One next page is under way at a time; `reload()` always goes out and makes earlier
 * answers void, so call it when a tab, filter or keyword changed. The page number rises only after a good answer.
 */
export function usePagedList<Data, Query extends object = object, Row = RowOf<Data>>(
  load: (asked: Paging & NoInfer<Query>) => Promise<Answer<Data>>,
  {
    pageSize = 10,
    immediate = true,
    onBottom = true,
    renews = true,
    query,
    read,
    report = reportFailure,
  }: ListOptions<Row, Data, Query> = {},
): PagedList<Row> {
  const page = pageOrNull()
  const pages = shallowRef<readonly Row[][]>([])
  const rows = computed(() => pages.value.flat() as Row[])
  const state = shallowRef<ListState>('first_loading')
  const failed = shallowRef(false)
  const failure = shallowRef<unknown>()
  const stale = shallowRef(false)
  /** The page to ask for next. */
  let next = 1
  /** Asks again for what failed last. */
  let retry: (() => Promise<void>) | undefined
  let run = 0
  let filters: Query | undefined
  let busy = false
  let needsLogin = false
  /** What is under way: up to which page, and whether the reader waits for it. */
  let [last, loud] = [0, false]
  /** The login that the rows were asked with; a guest's rows are anybody's. */
  let owner: string | undefined
  const isOfFormerMember = () => !!owner && owner !== accessToken()

  async function fetchPages(first: number, count = 1, quiet = false, unasked = false): Promise<void> {
    if (isOfFormerMember() && pages.value.length) return list.reload()
    owner = accessToken()
    page?.doubted.delete(content)
    const own = ++run
    last = first + count - 1
    loud = !unasked
    const same = (filters ??= { ...query?.() } as Query)
    const asked = Array.from({ length: count }, (_, at) => ({ ...same, current: first + at, pageSize }))
    busy = true
    needsLogin = false
    if (!unasked) failed.value = false
    if (!quiet) state.value = first === 1 ? 'first_loading' : 'loading'
    try {
      const answers = await Promise.all(asked.map((one) => dataOf(load(one), null)))
      if (own !== run || page?.closed) return
      if (isOfFormerMember()) return list.reload()
      const readPage = read ?? (readListing as unknown as NonNullable<typeof read>)
      const loaded = answers.map((data, at) =>
        data === null ? { rows: [], hasMore: false } : readPage(data, asked[at]),
      )
      pages.value = [...pages.value.slice(0, first - 1), ...loaded.map(({ rows }) => rows)]
      next = first + count
      failed.value = stale.value = false
      state.value = loaded[count - 1].hasMore ? 'allow_loading_more' : 'no_more_data'
    } catch (error) {
      if (own !== run || page?.closed) return
      needsLogin = error instanceof LoginExpired
      page?.doubted.add(content)
      if (unasked) return sayNothing(error)
      retry = () => fetchPages(first, count, quiet)
      failure.value = error
      failed.value = true
      state.value = 'allow_loading_more'
      report(error)
    } finally {
      if (own === run) busy = false
    }
  }

  const list = reactive({
    pages,
    rows,
    state,
    failed,
    failure,
    stale,
    empty: computed(() => !pages.value[0]?.length && state.value === 'no_more_data'),

    reload({ keep = false } = {}) {
      if (!keep) pages.value = []
      stale.value = !!pages.value.length
      next = 1
      filters = undefined
      return fetchPages(1, 1, keep)
    },

    refresh: () => fetchPages(1, Math.max(1, pages.value.length), true),

    poll() {
      if (busy) return false
      void fetchPages(1, 1, true, true)
      return true
    },

    async more() {
      if (busy) return
      if (failed.value) await retry?.()
      else if (state.value !== 'no_more_data') await fetchPages(next)
    },

    next() {
      if (next > 1 && !failed.value) void list.more()
    },

    reset() {
      run++
      owner = filters = undefined
      busy = failed.value = stale.value = false
      next = 1
      pages.value = []
      state.value = 'first_loading'
    },
  })

  const content: Content = {
    get missing() {
      if (pages.value.length) return undefined
      return failed.value ? 'failed' : busy ? 'loading' : undefined
    },
    renew() {
      // Who goes back from the login is not sent there again.
      if (needsLogin && !accessToken()) return
      if (!(typeof renews === 'function' ? renews() : renews)) return
      // An answer under way may be older than the doubt.
      if (busy) void fetchPages(1, last, true, !loud)
      else if (pages.value.length || failed.value) void fetchPages(1, pages.value.length || 1, true, true)
    },
    retry: () => void list.more(),
  }
  page?.contents.add(content)
  if (getCurrentScope()) onScopeDispose(() => page?.contents.delete(content))
  page?.on('show', () => void (isOfFormerMember() && list.reload()))
  if (onBottom) {
    page?.on('bottom', () => {
      if (onBottom === true || onBottom()) list.next()
    })
  }
  if (immediate) void list.reload()
  return list as PagedList<Row>
}
