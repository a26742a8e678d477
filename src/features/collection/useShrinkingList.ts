import { computed, reactive, shallowReactive, toRefs } from 'vue'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { hasMorePages, usePagedList, type PagedList, type Paging } from '@/utils/pagedList'
import { accepted, dataOf, type Answer, type Listing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'

interface Source<Entry, Row> {
  load(paging: Paging): Promise<Answer<Listing<Entry>>>
  rowsOf(entry: Entry): Row[]
  idOf(row: Row): Id
  remove(id: Id): Promise<Answer>
}

/**
 * A paged list whose rows can be deleted, read anew on every show. Each deletion moves the backend's later rows up, so
 * the next page is asked for together with those into which they have moved.
 */
export function useShrinkingList<Entry, Row>({ load, rowsOf, idOf, remove }: Source<Entry, Row>) {
  const gone = shallowReactive(new Set<Id>())
  const deleting = new Set<Promise<unknown>>()
  /** Deletions sent so far, answered or not, and how many of them the loaded pages take into account. */
  let sent = 0
  let covered = 0
  /** The rows that have been read: those that moved up are asked for once more. */
  const known = new Set<Id>()

  async function loadWithMoved({ current, pageSize }: Paging) {
    await Promise.allSettled(deleting)
    const upTo = sent
    const first = Math.max(1, current - Math.ceil((upTo - covered) / pageSize))
    const asked = Array.from({ length: current - first + 1 }, (_, at) => load({ current: first + at, pageSize }))
    const pages = await Promise.all(asked.map((answer) => dataOf(answer, null)))
    const rows = pages.flatMap((page) => page?.list ?? []).flatMap(rowsOf)
    return { state: 200, data: { rows, hasMore: hasMorePages(pages.at(-1)?.pagination), upTo } }
  }

  const loaded: PagedList<Row> = usePagedList(loadWithMoved, {
    immediate: false,
    read({ rows, hasMore, upTo }, { current }) {
      covered = upTo
      if (current === 1 && upTo === sent) gone.clear()
      if (current === 1) known.clear()
      const added = rows.filter((row) => !known.has(idOf(row)))
      added.forEach((row) => known.add(idOf(row)))
      return { rows: added, hasMore }
    },
  })
  usePage().on('show', () => void loaded.refresh())

  const stays = (row: Row) => !gone.has(idOf(row))
  const pages = computed(() => loaded.pages.map((rows) => (rows.every(stays) ? rows : rows.filter(stays))))
  const rows = computed(() => pages.value.flat() as Row[])
  const empty = computed(() => !rows.value.length && loaded.state === 'no_more_data')
  const list = reactive({ ...toRefs(loaded), pages, rows, empty }) as PagedList<Row>

  const del = useSubmit(
    async (row: Row) => {
      const id = idOf(row)
      const answer = accepted(remove(id))
      deleting.add(answer)
      sent++
      try {
        toast((await answer).msg)
      } finally {
        deleting.delete(answer)
      }
      gone.add(id)
      if (!rows.value.length) loaded.next()
    },
    { each: idOf },
  )

  /** The backend has no rows any more. */
  function emptied() {
    loaded.rows.forEach((row) => gone.add(idOf(row)))
    void loaded.reload({ keep: true })
  }

  return { list, del, emptied }
}
