/*
 * Joins three loads: the displayed author, the signed-in member's own author record and the works
 * settings. Tabs, release ways and the store link are computed from them, so they change as each
 * load arrives. After following or applying, the author is loaded again instead of being patched
 * locally. Releasing goes from `release` through either an explanation or the popup of ways to
 * `takeWay`, whose flag makes the next show event reload the open tab.
 */
import { computed, ref } from 'vue'
import { videoAuthorApply, videoAuthorAuthorInfo, videoAuthorPersonPage } from '@/api/video/front/author'
import { bus, router, usePage, type Address } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { sameId } from '@/utils/ids'
import { quietly, useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { requireLogin } from '@/utils/loginGate'
import { accepted, dataOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { setFollow } from '../actions'
import type { AuthorTab } from '../events'
import { isOn, nameOf, upTo99 } from '../rules'
import { worksSettings } from '../settings'
import { topicContext } from '../wall'
import { ANCHOR_ROLE, hindranceOf, permission, type Hindrance } from './permission'

/** Loads an author's page and provides its actions. `reloadTab` reloads the open tab. */
export function useAuthorHome(reloadTab: () => void) {
  const page = usePage()
  const authorId = page.query.author_id || undefined
  const topic = topicContext(page.query)
  const curTab = ref<AuthorTab>(page.query.tab === 'live' ? 'live' : 'video')
  const showReleaseType = ref(false)
  /** Whether a way to release a work was chosen. The open tab then reloads on return. */
  let showState = false

  page.on('show', () => {
    // Favourites reload on each show, the other tabs only after a release way was taken. The flag
    // is then cleared, so one choice causes one reload.
    if (showState || curTab.value === 'favorite') reloadTab()
    showState = false
  })
  page.on('hide', () => (showReleaseType.value = false))

  const author = useLoad(() => dataOf(videoAuthorPersonPage({ authorId })), {
    ...quietly,
    onShow: true,
    // Only another author's page gets the name as its title.
    onLoad: (record) => isOn(record.isSelf) || page.setTitle(nameOf(record)),
  })
  // Guests get null instead of a request. Without an author id in the address, nothing is loaded
  // at the start.
  const own = useLoad(async () => (isSignedIn() ? dataOf(videoAuthorAuthorInfo()) : null), {
    ...quietly,
    immediate: !!authorId,
  })
  const setting = useLoad(() => worksSettings('video_switch', 'live_switch'), quietly)

  const hasVideos = computed(() => setting.data?.video_switch === 1)
  const hasLives = computed(() => setting.data?.live_switch === 1)
  // Stays false while the own record loads, so it does not flash on another author's page.
  // Afterwards it is true without an own record, or if that record belongs to the displayed
  // author.
  const showLookStore = computed(() => !own.loading && (!own.data || sameId(own.data.authorId, authorId)))

  // The tab is checked when the timer fires, not when the event comes, because the member may have
  // switched tabs in that second.
  bus.on('updateLiveList', () => hasLives.value && page.timeout(() => curTab.value === 'live' && reloadTab(), 1000))

  const tabs = computed(() => {
    const { videoNum, liveNum, goodsNum, likeVideoNum, roleType, isSelf } = author.data ?? {}
    // Returns a list of one or none, so that a hidden tab vanishes when spread below.
    const tab = (value: AuthorTab, name: string, count: typeof videoNum, shown = true) =>
      shown ? [{ value, label: `${name}(${upTo99(count)})` }] : []
    return [
      ...tab('video', '动态', videoNum),
      ...tab('live', '直播', liveNum, hasLives.value && roleType === ANCHOR_ROLE),
      ...tab('goods', '商品', goodsNum),
      ...tab('favorite', '喜欢', likeVideoNum, isOn(isSelf)),
    ]
  })

  const collect = useSubmit(async () => {
    if (!author.data || !requireLogin()) return
    // Sends the opposite of the loaded state. The button's new state comes from the reload that
    // follows.
    toast((await setFollow(author.data.authorId, !isOn(author.data.isFollow))).msg, { duration: 500 })
    await author.reload()
  })

  const explain = useSubmit(async ({ applies, text: content }: Hindrance) => {
    // Without `applies` there is nothing to request, so the dialog only informs and the function
    // ends here.
    if (!applies) return modal({ title: '您已被平台限制发布', content, showCancel: false })
    const confirmText = author.data?.permissionState === permission.REFUSED ? '再次申请' : '确定'
    if (!(await modal({ title: '提示', content, confirmText }))) return
    toast((await accepted(videoAuthorApply())).msg)
    await author.reload()
  })

  function release() {
    // Uses the button texts, which differ from the header's tips: for a refusal, only the remark
    // without the state before it.
    const hindrance = author.data && hindranceOf(author.data, 'button')
    if (hindrance) void explain(hindrance)
    else showReleaseType.value = true
  }

  const releaseWays = computed(() => {
    const { permissionState, liveState, roleType, storeId } = author.data ?? {}
    // Governs videos and image posts only. Live streams depend on `liveState` and the live switch
    // instead.
    const mayPublish = permissionState === permission.NONE || permissionState === permission.GIVEN
    const way = (label: string, icon: string, shown: boolean, to?: Address) => (shown ? [{ label, icon, to }] : [])
    // An empty store id becomes undefined, and the topic of this page is passed on to the release
    // page.
    const query = { storeId: storeId || undefined, ...topic }
    return [
      ...way('短视频', 'video', mayPublish && hasVideos.value, {
        path: '/extra/svideo/svideoRelease',
        query: { roleType, ...query },
      }),
      ...way('图文', 'photo', mayPublish, { path: '/extra/graphic/graphicRelease', query }),
      ...way('直播', 'live', liveState === 1 && hasLives.value),
    ]
  })

  function takeWay(to?: Address) {
    // Set before navigating, so the show event on return finds it. The live way has no address and
    // ends in a notice.
    showState = true
    if (to) router.navigate(to)
    else void modal({ title: '提示', content: '请使用“Vexlo直播”小程序发布直播', showCancel: false })
  }

  return {
    author,
    curTab,
    tabs,
    hasVideos,
    showLookStore,
    showReleaseType,
    releaseWays,
    collect,
    explain,
    release,
    takeWay,
  }
}

export type AuthorHome = ReturnType<typeof useAuthorHome>
