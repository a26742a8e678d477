import { watch } from 'vue'
import { usePage } from '@/platform/page'
import { usePagedList } from '@/utils/pagedList'
import { sayNothing, type Answer } from '@/utils/request'

/** A list that knows no page size and ends at its first empty page. */
export function useOpenList<Row>(
  load: (current: number) => Promise<Answer<{ list?: Row[] | null }>>,
  { immediate = true } = {},
) {
  const page = usePage()
  const list = usePagedList(({ current }) => load(current), {
    immediate,
    read: ({ list }) => ({ rows: list ?? [], hasMore: !!list?.length }),
    report: sayNothing,
  })
  // Rows that do not fill the screen cannot be scrolled to their end.
  watch(
    () => list.pages,
    () => page.isTop && page.scroller && page.scroller.scrollHeight <= page.scroller.clientHeight && list.next(),
    { flush: 'post' },
  )
  return list
}
