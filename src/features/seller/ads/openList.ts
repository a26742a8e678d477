import { usePagedList } from '@/utils/pagedList'
import { sayNothing, type Answer } from '@/utils/request'

/** Loads a paged list from an endpoint that takes no page size. The list ends at the first empty page. */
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
