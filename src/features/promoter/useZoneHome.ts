import { computed, ref } from 'vue'
import { spreaderGoodsList } from '@/api/spreader/front/spreaderGoods'
import { decoIndex } from '@/api/system/front/deco'
import { settingGetSettings } from '@/api/system/front/setting'
import { topicChain } from '@/components/deco/topicChain'
import { openBrowserLink } from '@/components/deco/webLinks'
import { itemsOf, openScreenOf } from '@/features/decoration/record'
import { device } from '@/platform/device'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { useLoad } from '@/utils/load'
import { hasMorePages, usePagedList } from '@/utils/pagedList'
import { dataOf, isRefusal, rowsOf, sayNothing } from '@/utils/request'

const SCREEN_KEY = 'homeCookieTs'
const DAY_MS = 86_400_000
const PLAIN_TOP = 'linear-gradient(90deg, #6984a4 0%, #3a4b5c 100%)'

/** Whether to show the opening picture: once a day. The day counts as done even if there is no picture. */
function isScreenDue() {
  const due = Date.now() - Number(storage.get(SCREEN_KEY) ?? 0) > DAY_MS
  if (due) storage.set(SCREEN_KEY, Date.now())
  return due
}

async function readSwitch() {
  try {
    return String((await rowsOf(settingGetSettings({ names: 'spreader_is_enable' })))[0]) === '1'
  } catch (failure) {
    if (isRefusal(failure)) return false
    throw failure
  }
}

export function useZoneHome() {
  const page = usePage()
  const quiet = { report: sayNothing }

  const deco = useLoad(
    async () => {
      const record = await dataOf(decoIndex({ os: device.isIos ? 'ios' : 'android', type: 'spreader' }), {})
      return { items: itemsOf(record), ...openScreenOf(record) }
    },
    { immediate: false, ...quiet },
  )
  const getDeco = () => page.wait(deco.reload(), { text: '加载中...', mask: false, after: 300 })
  const zoneOpen = useLoad(readSwitch, { ...quiet, onLoad: (isOpen) => isOpen && getDeco() })

  const tab = ref(0)
  const labels = useLoad(async () => (await dataOf(spreaderGoodsList({}), null))?.labelList ?? [], {
    ...quiet,
    fill: (all) => all.length && list.reload(),
  })
  const list = usePagedList(spreaderGoodsList, {
    immediate: false,
    pageSize: 20,
    query: () => ({ labelId: labels.data?.[tab.value].labelId }),
    read: ({ goodsList, pagination }) => ({ rows: goodsList ?? [], hasMore: hasMorePages(pagination) }),
  })

  function chooseLabel(at: number) {
    tab.value = at
    page.scrollTo(0)
    void list.reload()
  }

  const items = computed(() => deco.data?.items ?? [])
  const topColour = computed(() => {
    const colours = items.value.map((item) => item.type === 'top_cat_nav' && item.data?.[0]?.bg_color).filter(Boolean)
    return (tab.value === 0 && colours.at(-1)) || PLAIN_TOP
  })

  function followScreen() {
    const { link_type, link_value, info } = deco.data!.home_page_img[0]
    if (link_type === 'url') openBrowserLink(link_value)
    if (link_type === 'keyword')
      router.navigate({ path: '/extra/tshou/goods/list', query: { name: encodeURIComponent(link_value ?? '') } })
    if (link_type === 'goods') {
      const query = {
        productId: info?.defaultProductId,
        promotionType: info?.promotionType || 0,
        spreaderGoodsId: info?.spreaderGoodsId,
        promotionId: info?.promotionId || 0,
        ...topicChain('otherCard', { isJinGang: Number(page.query.isJinGang) }),
      }
      router.navigate({ path: '/extra/tshou/goods/detail', query })
    }
    if (link_type === 'category') {
      const at = labels.data?.findIndex(({ labelId }) => String(labelId) === String(info?.labelId)) ?? -1
      if (at >= 0) chooseLabel(at)
    }
  }

  return {
    zoneOpen,
    deco,
    labels,
    tab,
    list,
    chooseLabel,
    topColour,
    showsStrip: computed(() => !items.value.length || items.value[0].type === 'top_cat_nav'),
    isBare: computed(() => !!deco.data && !items.value.length && tab.value === 0),
    showsScreen: ref(isScreenDue()),
    followScreen,
  }
}
