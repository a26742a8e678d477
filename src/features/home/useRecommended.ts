import { shallowRef } from 'vue'
import type { GoodsInfo } from '@/api/goods/front/goods'
import { recommendIndexGoodsList, recommendIndexType } from '@/api/system/front/recommend'
import { storage } from '@/platform/storage'
import { usePagedList, type Paging } from '@/utils/pagedList'
import { isOk, type Answer, type Listing } from '@/utils/request'

const HOME_TAB = 0
const RECOMMEND_TAB = 1

const noGoods: Listing<GoodsInfo> = { list: [], pagination: { current: 0, pageSize: 0, total: 0 } }

interface Host {
  isTopic: () => boolean
  /** The reader has begun to use the page, so it no longer changes under the finger. */
  isInUse: () => boolean
  markTab: (index: number) => void
}

/** The home's "推荐" tab: members who may use it begin there. */
export function useRecommended({ isTopic, isInUse, markTab }: Host) {
  const home_page_change = shallowRef(false)
  const isRecommendPermissions = shallowRef(false)
  let isInit = true

  /** Failures show in the list's footer alone. */
  async function load({ current }: Paging): Promise<Answer<Listing<GoodsInfo>>> {
    const answer = await recommendIndexGoodsList({ current }).catch(() => undefined)
    return isOk(answer) ? answer! : { data: noGoods }
  }

  const list = usePagedList(load, {
    immediate: false,
    onBottom: () => home_page_change.value && !!storage.get('USER_ACCESS_TOKEN'),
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
    if (!storage.get('USER_ACCESS_TOKEN')) return leave()
    const answer = await recommendIndexType().catch(() => undefined)
    if (!isOk(answer) || isTopic()) return
    if (!answer!.data) return leave()
    isRecommendPermissions.value = true
    if (!isFirst) return
    // The decoration stays until the goods are there.
    await reload()
    if (!list.rows.length || isInUse() || isTopic()) return
    home_page_change.value = true
    markTab(RECOMMEND_TAB)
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
