import { usePagedList } from '@/utils/pagedList'
import { sayNothing, type Answer } from '@/utils/request'

/** Paged list for endpoints that take no page size. It ends at the first empty page. */
export function useOpenList<Row>(
  load: (current: number) => Promise<Answer<{ list?: Row[] | null }>>,
  { immediate = true } = {},
) {
  return usePagedList(({ current }) => load(current), {
    immediate,
    read: ({ list }) => ({ rows: list ?? [], hasMore: !!list?.length }),
    report: sayNothing,
  })
}
