import { shallowRef } from 'vue'
import { headlinesTagList } from '@/api/system/front/headlines'
import { usePage, type Query } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { usePagedList } from '@/utils/pagedList'
import { rowsOf, sayNothing } from '@/utils/request'
import { sourceOf } from './rules'

const NOT_OPEN = 258

/** Loads the headlines (头条) of the mall, a village market or a shop, one tag at a time. */
export function useHeadlines(query: Query) {
  const source = sourceOf(query)
  const curLabelId = shallowRef(query.tagId ?? '')
  const list = usePagedList((paging) => source!.ask({ ...paging }), {
    immediate: false,
    query: () => ({ ...source?.sent, tagId: curLabelId.value }),
  })

  function changeLabel(tagId: string) {
    curLabelId.value = tagId
    if (source) void list.reload()
  }

  const tags = useLoad(
    async () => {
      const answer = await headlinesTagList()
      const all = answer.state === NOT_OPEN ? [] : await rowsOf(answer)
      return all.map(({ id, tagName }) => ({ value: String(id), label: tagName }))
    },
    { report: sayNothing, onLoad: ([first]) => first && changeLabel(curLabelId.value || first.value) },
  )

  // Reading a headline has changed its number of views.
  usePage().on('show', () => void (list.rows.length && list.refresh()))

  return { tags, curLabelId, list, changeLabel }
}
