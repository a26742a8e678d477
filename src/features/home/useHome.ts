import { computed, ref, watch, watchEffect } from 'vue'
import { settingGetSettings } from '@/api/system/front/setting'
import { useUnread } from '@/components/login/useUnread'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { useDecoration } from './useDecoration'
import { useGrey } from './useGrey'
import { useRecommended } from './useRecommended'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { getCartNum } from '@/utils/cartBadge'
import { globalData, isInCampusApp } from '@/utils/globalData'
import { whenIdle } from '@/utils/idle'
import { dataOf, sayNothing } from '@/utils/request'

const DECIDING = -1
const DECORATION = 0
const TOPIC = 1
const TOPIC_START_MS = 100

interface Views {
  /** The topic page that replaces the home, once it is mounted. */
  topic: () => { init?: (query: object) => void } | null
  markTab: (index: number) => boolean | undefined
  /** Whether the opening picture covers the page. */
  isCovered: () => boolean
}

/** Decides whether the home tab shows its decoration or a topic. The decoration reloads only on a pull-down. */
export function useHome({ topic, markTab, isCovered }: Views) {
  const page = usePage()
  const homeType = ref(DECIDING)
  const { openWxId = '' } = page.query

  const { deco_data, about, failed, failure, loadData, isMissing, giveWay, drawStored, forget } = useDecoration(page)
  const { filterGray, showGrey } = useGrey(page)
  const recommended = useRecommended({
    isTopic: () => homeType.value === TOPIC,
    // Without tabs, the recommended goods stay hidden and need not load.
    markTab: (index) => about.home_is_show_top_cat && markTab(index),
  })
  const { home_page_change } = recommended

  const showsHome = computed(() => homeType.value === DECORATION || home_page_change.value)
  const refreshCart = () => getCartNum({ muted: () => filterGray.value })

  let topicQuery = {}
  watch(topic, (view) => view && page.timeout(() => view.init?.(topicQuery), TOPIC_START_MS))

  function showTopic() {
    giveWay()
    home_page_change.value = false
    homeType.value = TOPIC
    page.setTitle('加载中')
  }

  /** Shows the decoration in the campus app, otherwise the topic from the query. */
  async function decide(query: object, { refresh = false } = {}) {
    forget()
    topicQuery = query
    await loadData({ refresh })
    if (isInCampusApp()) homeType.value = DECORATION
    else showTopic()
  }
  // In the campus app, the topic replaces a missing decoration. Sometimes only a retry shows that it is missing.
  watch(
    () => homeType.value === DECORATION && isMissing() && isInCampusApp(),
    (isNone) => isNone && showTopic(),
  )

  function open() {
    storage.remove('saveShort')
    page.setTitle('Kestrow优质农产品云端商城')
    globalData.jBrenlow = storage.get('PAGE_SOURCE')?.jBrenlow || globalData.jBrenlow
    if (openWxId) {
      globalData.openWxId = openWxId
      storage.set('OPEN_WX_ID', openWxId)
    }
    if (openWxId || isInCampusApp()) return decide({ id: '', ...page.query })
    homeType.value = DECORATION
    const loading = loadData()
    drawStored()
    return loading
  }
  const opened = open()
  const checkUpdate = async () => (await import('./updateCheck')).getAppInfo()
  /** Resolves when the home has loaded and no opening picture covers it. */
  const cleared = opened.then(
    () =>
      new Promise<void>((resolve) => {
        const end = watchEffect(() => {
          if (isCovered()) return
          resolve()
          queueMicrotask(() => end())
        })
      }),
  )
  void cleared.then(() => whenIdle(() => checkUpdate().catch(sayNothing)))

  const unread = useUnread()
  const settings = useLoad(() => dataOf(settingGetSettings({ names: 'app_home_gray_button,app_recommend_button' })), {
    immediate: false,
    report: sayNothing,
    onLoad([gray, recommend]) {
      showGrey(gray === '1')
      if (recommend === '1') void recommended.getRecommendType()
    },
  })

  page.on('show', () => {
    void settings.reload()
    if (!isSignedIn()) return
    void unread.reload()
    void refreshCart()
  })

  page.on('pullDown', async () => {
    void settings.reload()
    if (isInCampusApp()) {
      homeType.value = DECORATION
      await decide({ id: '' }, { refresh: true })
    } else if (homeType.value !== TOPIC) await loadData({ refresh: true })
    await recommended.refresh()
  })

  return {
    ...recommended,
    deco_data,
    about,
    failed,
    failure,
    filterGray,
    homeType,
    showsHome,
    openWxId,
    refreshCart,
    opened,
    cleared,
    showsTopic: computed(() => homeType.value === TOPIC),
  }
}
