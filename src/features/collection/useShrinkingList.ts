import { computed, reactive, shallowReactive, toRefs } from 'vue'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { hasMorePages, usePagedList, type PagedList, type Paging } from '@/utils/pagedList'
import { accepted, type Answer, type Listing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'

interface Source<Entry, Row> {
  load(paging: Paging): Promise<Answer<Listing<Entry>>>
  rowsOf(entry: Entry): Row[]
  idOf(row: Row): Id
  remove(id: Id): Promise<Answer>
}

/** Returns a paged list with deletable rows. It refreshes after a deletion and whenever the page is shown. */
export function useShrinkingList<Entry, Row>({ load, rowsOf, idOf, remove }: Source<Entry, Row>) {
  const gone = shallowReactive(new Set<Id>())

  const loaded: PagedList<Row> = usePagedList(load, {
    immediate: false,
    read({ list, pagination }) {
      const rows = (list ?? []).flatMap(rowsOf)
      rows.forEach((row) => gone.delete(idOf(row)))
      return { rows, hasMore: hasMorePages(pagination) }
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
      toast((await accepted(remove(idOf(row)))).msg)
      gone.add(idOf(row))
      // The backend's later rows have moved up, so the loaded pages are outdated.
      void loaded.refresh()
    },
    { each: idOf },
  )

  /** Hides all rows and reloads. Call it after the backend has deleted them all. */
  function emptied() {
    loaded.rows.forEach((row) => gone.add(idOf(row)))
    void loaded.reload({ keep: true })
  }

  return { list, del, emptied }
}
