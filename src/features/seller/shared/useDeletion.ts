/*
 * Keeps the chosen row and the dialog flag together from a tap on a row's delete action to the
 * confirmed request. An accepted answer hides the dialog and refreshes the list.
 */
import { reactive, ref, shallowRef } from 'vue'
import type { PagedList } from '@/utils/pagedList'
import { accepted, reportBriefly, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

/** Deletes a list row after a `ComComfirm` dialog, which stays open if the request fails. */
export function useDeletion<Row>(list: Pick<PagedList, 'refresh'>, remove: (row: Row) => Promise<Answer>) {
  const show = ref(false)
  const chosen = shallowRef<Row>()

  function ask(row: Row) {
    chosen.value = row
    show.value = true
  }

  const confirm = useSubmit(
    async () => {
      if (!show.value) return
      const row = chosen.value!
      await accepted(remove(row))
      // If `ask` has chosen another row during the request, that row's dialog stays open.
      if (chosen.value === row) show.value = false
      void list.refresh()
    },
    { report: reportBriefly, each: () => chosen.value },
  )

  return reactive({ show, chosen, confirm, actions: (row: Row) => [{ text: '删除', run: () => ask(row) }] })
}
