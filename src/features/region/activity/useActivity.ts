import { computed, ref, watch } from 'vue'
import {
  usualBanner,
  usualCmsInfo,
  usualQueryAreaUsualList,
  usualQueryGoodsList,
  usualQueryJoinStoreLists,
  type UsualScope,
} from '@/api/promotion/front/usual'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import appEvent, { hostRecord } from '@/utils/app-event'
import { useLoad } from '@/utils/load'
import { $back } from '@/utils/navigation'
import { usePagedList } from '@/utils/pagedList'
import { dataOf, reportBriefly, reportLost, rowsOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { activityShare } from '../shared/share'
import { reportBlock } from '../shared/steps'
import { ACTIVITY_PAGE, askedFor, backsToEntry, entryOf, isEntry, LAST_TYPE, scopeOf, typeOf } from './scope'

const ALL_AREAS = 10_000
const MAX_SHOPS = 100

/** Provides a page of a regional activity (地方墟活动): its areas, its texts and its share data. */
export function useActivity() {
  const { query } = usePage()
  const scope = scopeOf(query)
  const asked = askedFor(scope)
  const content = useLoad(() => dataOf(usualCmsInfo({ usualId: asked.usualId }), null), { report: reportBlock })
  const sharing = ref(false)
  watch(sharing, (isOpen) => isOpen && content.failed && content.reload())
  return {
    query,
    scope,
    asked,
    content,
    sharing,
    shareInfo: computed(() => activityShare(asked, content.data)),
  }
}

export async function loadAreas(asked: UsualScope) {
  const data = await dataOf(usualQueryAreaUsualList({ ...asked, current: 1, pageSize: ALL_AREAS }), null)
  return (data?.list ?? []).map((area) => ({ ...area, name: area.usualRegionName }))
}

export function useActivityHome() {
  const page = usePage()
  const activity = useActivity()
  const { query, asked } = activity
  page.setTitle('Selvaro活动')
  if (isEntry(query)) storage.set('putong_url', entryOf(asked.usualId))

  const banners = useLoad(() => rowsOf(usualBanner({ usualId: asked.usualId })), { report: reportBlock })
  const areas = useLoad(() => loadAreas(asked), { immediate: typeOf(query) < LAST_TYPE, report: reportBlock })
  const shops = useLoad(() => dataOf(usualQueryJoinStoreLists({ ...asked, current: 1, pageSize: MAX_SHOPS }), null), {
    report: reportBlock,
  })
  const goods = usePagedList(usualQueryGoodsList, { query: () => asked, report: reportBriefly })

  const showGuiZe = ref(false)
  const openRule = useSubmit(async () => void (showGuiZe.value = (await activity.content.getOrLoad()) !== undefined), {
    report: reportLost,
  })

  // Does not use the stored `putong_url`, because a banner may have opened another activity since.
  const toHome = () => void router.relaunch({ path: ACTIVITY_PAGE, query: { active_id: asked.usualId } })

  function toBack() {
    const host = hostRecord()
    if (backsToEntry(query)) toHome()
    else if (host) appEvent.closeWebViewQel(host)
    else $back()
  }

  return { ...activity, banners, areas, shops, goods, showGuiZe, openRule, toHome, toBack }
}
