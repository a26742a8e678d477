/*
 * Supplies the works feed with labels, themes and pages of works. The labels load first; their
 * `onLoad` selects the first label and starts the paged list. The list's query reads `curLabelId`,
 * so the label must be set before the list is reloaded.
 */
import { ref, shallowReactive, shallowRef } from 'vue'
import { videoList, type Theme } from '@/api/video/front/video'
import { usePage } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { hasMorePages, usePagedList } from '@/utils/pagedList'
import { dataOf } from '@/utils/request'
import type { Id } from '@/utils/types'

const NOT_OPEN = 258

/** Loads the labels of the works zone, and the themes and works of the chosen label. */
export function useFeed() {
  const page = usePage()
  const curLabelId = ref<Id>(0)
  const themeList = shallowRef<Theme[]>([])

  const list = usePagedList(videoList, {
    immediate: false,
    query: () => ({ labelId: curLabelId.value }),
    read(data, { current }) {
      // Themes are taken from page 1, so loading further pages leaves them as they are.
      if (current === 1) themeList.value = data.themeList ?? []
      return { rows: (data.videoList ?? []).map(shallowReactive), hasMore: hasMorePages(data.pagination) }
    },
  })

  async function getLabelList() {
    // Asked without a label, the same endpoint supplies the labels and the member's avatar.
    const answer = await videoList()
    if (answer.state === NOT_OPEN) return { openState: false, labelList: [] }
    const data = await dataOf(answer, null)
    return { openState: true, labelList: data?.labelList ?? [], memberAvatar: data?.memberAvatar }
  }

  // Kept so that `refresh` can wait for the first page of works too, not just for the labels.
  let firstPage: Promise<void> | undefined
  const zone = useLoad(getLabelList, {
    onLoad({ labelList: [first] }) {
      if (!first) return list.reset()
      curLabelId.value = first.labelId
      firstPage = list.reload({ keep: list.rows.length > 0 })
    },
  })

  function changeLabel(labelId: Id) {
    curLabelId.value = labelId
    page.scrollTo(0)
    void list.reload()
  }

  /** Reloads everything and selects the first label. */
  const refresh = () => zone.reload().then(() => firstPage)

  return { zone, curLabelId, themeList, list, changeLabel, refresh }
}
