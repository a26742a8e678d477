import { shallowRef } from 'vue'
import { recommendIndexGoodsList, recommendIndexType } from '@/api/system/front/recommend'
import { isSignedIn } from '@/utils/login'
import { usePagedList } from '@/utils/pagedList'
import { dataOf, sayNothing } from '@/utils/request'

const HOME_TAB = 0
const RECOMMEND_TAB = 1

interface Host {
  isTopic: () => boolean
  /** Selects a tab. Returns false if the user has already chosen another one: that stays selected. */
  markTab: (index: number) => boolean | undefined
}

/** The home's "推荐" tab. Members who have access to it start there. */
export function useRecommended({ isTopic, markTab }: Host) {
  const home_page_change = shallowRef(false)
  const isRecommendPermissions = shallowRef(false)
  let isInit = true

  const list = usePagedList(({ current }) => recommendIndexGoodsList({ current }), {
    immediate: false,
    report: sayNothing,
    onBottom: () => home_page_change.value && isSignedIn(),
  })

  const reload = () => list.reload({ keep: list.rows.length > 0 })

  function leave() {
    isRecommendPermissions.value = false
    if (!home_page_change.value) return
    home_page_change.value = false
    markTab(HOME_TAB)
  }

  async function getRecommendType() {
    const isFirst = isInit
    isInit = false
    if (isTopic()) return
    if (!isSignedIn()) return leave()
    const allowed = await dataOf(recommendIndexType(), false).catch(sayNothing)
    if (allowed === undefined || isTopic()) return
    if (!allowed) return leave()
    isRecommendPermissions.value = true
    if (!isFirst) {
      // Refreshes only the first page of the list, because this tab does not report which pages are in view.
      list.pages.forEach((_, at) => at && list.noteSight(at + 1, false))
      return home_page_change.value ? list.refresh() : undefined
    }
    if (markTab(RECOMMEND_TAB) === false) return
    home_page_change.value = true
    await reload()
  }

  return {
    home_page_change,
    isRecommendPermissions,
    list,
    getRecommendType,
    getHomeType(recommended: boolean) {
      home_page_change.value = recommended
      if (recommended) void reload()
    },
    refresh: async () => home_page_change.value && reload(),
  }
}
