/*
 * Asks the backend for the home tab's decoration, stores the record and draws it; until it
 * arrives, the stored record can be drawn. Both go through updatePage, which keeps the unchanged
 * items, lets the live blocks fetch their contents and has the goods in tabs marked. If the
 * backend sends no record or the request fails, whatever is drawn stays. `deco_data` is shallow,
 * so a change shows only when the whole array is replaced.
 */
import { computed, shallowReactive, shallowRef } from 'vue'
import { goodsSearchHomeGoodsList } from '@/api/goods/front/goods'
import { decoIndex, type DecoPage } from '@/api/system/front/deco'
import type { OpenScreenPicture } from '@/components/deco/openScreen'
import type { DecoItem } from '@/components/deco/types'
import { device } from '@/platform/device'
import type { Page } from '@/platform/page'
import { storage } from '@/platform/storage'
import { globalData, isInCampusApp } from '@/utils/globalData'
import { whenIdle } from '@/utils/idle'
import { useLoad } from '@/utils/load'
import { dataOf, isFromBackend, isRefusal, reportFailure, sayNothing } from '@/utils/request'
import { useLiveBlocks } from '@/features/decoration/blocks'
import { itemsOf, openScreenOf, prepareItems } from '@/features/decoration/record'
import type { Id } from '@/utils/types'
import { goodsToMark, keepDrawn, markGoods } from './rules'

const KEY = 'PAGE_DATAS'
const isEmpty = (record: object | null | undefined) => !record || !Object.keys(record).length

/** Loads the home tab's decoration. Draws the stored one at once, and the backend's when it arrives. */
export function useDecoration(page: Page) {
  /** Undefined while nothing is known, null if there is no decoration. */
  const deco_data = shallowRef<DecoItem[] | null>()
  const about = shallowReactive({
    home_zhuangti_id: '' as Id,
    home_is_show_top_cat: true,
    home_page_img: [] as OpenScreenPicture[],
    width: '' as Id,
    height: '' as Id,
  })
  const blocks = useLiveBlocks(deco_data, 'home')
  const spreaderPicture = device.brand.toLowerCase() === 'oppo' ? `${globalData.imgUrl}haowu2.png` : ''
  // JSON of the drawn items, in the same order as `deco_data` and without the contents loaded
  // later. An item therefore still counts as unchanged after its contents were filled in.
  let drawnTexts: string[] = []

  async function mark(items: DecoItem[]) {
    const goodsIds = goodsToMark(items)
    if (!goodsIds) return
    const kinds = await dataOf(goodsSearchHomeGoodsList({ goodsIds })).catch(sayNothing)
    // Reads `deco_data` again after the wait, because another decoration may have been drawn
    // meanwhile. Writing `items` back would undo that.
    if (kinds && deco_data.value) deco_data.value = markGoods(deco_data.value, kinds)
  }

  function updatePage(record: DecoPage | null | undefined, from: 'cache' | 'opening' | 'refresh') {
    const items = isEmpty(record) ? [] : prepareItems(itemsOf(record!), record!, spreaderPicture)
    const { items: kept, texts } = keepDrawn(items.map(blocks.awaiting), deco_data.value ?? [], drawnTexts)
    // The order counts, too: the same items in another order are drawn anew.
    const isNew = texts.join() !== drawnTexts.join()
    drawnTexts = texts
    if (!items.length) deco_data.value = null
    else if (isNew) deco_data.value = kept
    about.home_is_show_top_cat = !items.length || items[0].type === 'top_cat_nav'
    Object.assign(about, openScreenOf(record ?? {}))

    // Contents for a cached decoration are held back until the backend's decoration confirms the
    // block. A refresh requests them again even if the items are the same.
    blocks.fillBlocks({ anew: from === 'refresh', known: from !== 'cache' })
    if (isNew || from === 'refresh') void mark(items)
  }

  let pulled = false

  async function ask() {
    const record = await dataOf(decoIndex({ os: device.isIos ? 'ios' : 'android' }), null)
    // In the campus app, a record without `data` also counts as no decoration. The empty check has
    // to come first, because `in` throws on null.
    return isEmpty(record) || (isInCampusApp() && !('data' in record!)) ? null : record
  }

  const fresh = useLoad(ask, {
    immediate: false,
    onLoad(record) {
      if (!record) {
        // Blocks drawn from the stored decoration would otherwise keep waiting for a confirmation.
        blocks.giveUp()
        // Changes only undefined to null, so a decoration that is already drawn stays.
        deco_data.value ??= null
        return
      }
      about.home_zhuangti_id = record.decoId ?? ''
      whenIdle(() => storage.set(KEY, record))
      updatePage(record, pulled ? 'refresh' : 'opening')
      const title = isInCampusApp() ? record.name || record.title || record.subTitle : record.siteName
      if (title) page.setTitle(title)
    },
    report(failure) {
      blocks.giveUp()
      // A failure the backend itself answered with is neither logged nor reported here. It shows
      // through `failed` and isMissing.
      if (isFromBackend(failure)) return
      console.log('loadData 请求失败:', failure)
      if (pulled) reportFailure(failure)
      else sayNothing(failure)
    },
  })

  async function loadData({ refresh = false } = {}) {
    pulled = refresh
    await fresh.reload()
  }

  /** Whether the backend has answered that there is no decoration. */
  function isMissing() {
    if (fresh.loading) return false
    const isRefused = fresh.failed && isRefusal(fresh.failure)
    // Undefined means that no answer has arrived, null that the answer held no decoration.
    return isRefused || (fresh.data !== undefined && !itemsOf(fresh.data ?? {}).length)
  }

  return {
    deco_data,
    about,
    /** Whether the first load failed and no stored decoration can be shown instead. */
    failed: computed(() => fresh.failed && deco_data.value === undefined),
    failure: computed(() => fresh.failure),
    loadData,
    isMissing,
    /** Ignores a late response. Called when a topic replaces the home. */
    giveWay: fresh.cancel,
    /** Draws the decoration that was stored on the last visit, if any. */
    drawStored() {
      const record = storage.get<DecoPage>(KEY)
      if (!isEmpty(record)) updatePage(record, 'cache')
    },
    forget: () => storage.remove(KEY),
  }
}
