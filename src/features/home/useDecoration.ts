import { shallowReactive, shallowRef } from 'vue'
import { goodsSearchHomeGoodsList } from '@/api/goods/front/goods'
import type { DecoPage } from '@/api/system/front/deco'
import type { OpenScreenPicture } from '@/components/deco/openScreen'
import type { DecoItem } from '@/components/deco/types'
import { device } from '@/platform/device'
import type { Page } from '@/platform/page'
import { storage } from '@/platform/storage'
import { globalData } from '@/utils/globalData'
import { isOk, reportFailure } from '@/utils/request'
import { useLiveBlocks } from '@/features/decoration/blocks'
import { itemsOf, openScreenOf, prepareItems } from '@/features/decoration/record'
import type { Id } from '@/utils/types'
import { askDecoration } from './ahead'
import { goodsToMark, keepDrawn, markGoods } from './rules'

const KEY = 'PAGE_DATAS'
const isEmpty = (record: object | null | undefined) => !record || !Object.keys(record).length

/** The home's decoration: drawn from the phone's storage at once, and from the backend's answer when it comes. */
export function useDecoration(page: Page) {
  /** Undefined until something is known, null when there is no decoration. */
  const deco_data = shallowRef<DecoItem[] | null>()
  const about = shallowReactive({
    home_zhuangti_id: '' as Id,
    home_is_show_top_cat: true,
    home_page_img: [] as OpenScreenPicture[],
    width: '' as Id,
    height: '' as Id,
  })
  /** The backend gave no answer, and there is nothing else to draw. */
  const failed = shallowRef(false)
  const blocks = useLiveBlocks(deco_data, 'home')
  const spreaderPicture = device.brand.toLowerCase() === 'oppo' ? `${globalData.imgUrl}haowu2.png` : ''
  let drawnTexts: string[] = []

  async function mark(items: DecoItem[]) {
    const goodsIds = goodsToMark(items)
    if (!goodsIds) return
    const answer = await goodsSearchHomeGoodsList({ goodsIds }).catch((error) => console.log('错误', error))
    if (answer && isOk(answer) && deco_data.value) deco_data.value = markGoods(deco_data.value, answer.data ?? [])
  }

  function updatePage(record: DecoPage | null | undefined, from: 'cache' | 'opening' | 'refresh') {
    const items = isEmpty(record) ? [] : prepareItems(itemsOf(record!), record!, spreaderPicture)
    const { items: kept, texts } = keepDrawn(items.map(blocks.awaiting), deco_data.value ?? [], drawnTexts)
    const isNew = texts.join() !== drawnTexts.join()
    drawnTexts = texts
    if (!items.length) deco_data.value = null
    else if (isNew) deco_data.value = kept
    about.home_is_show_top_cat = !items.length || items[0].type === 'top_cat_nav'
    Object.assign(about, openScreenOf(record ?? {}))

    blocks.fillBlocks({ anew: from === 'refresh', known: from !== 'cache' })
    if (isNew || from === 'refresh') void mark(items)
  }

  /** Answers whether a decoration exists; only the campus sibling app is told. */
  async function loadData({ refresh = false } = {}): Promise<boolean> {
    const inBrenlow = !!Number(globalData.jBrenlow)
    failed.value = false
    const answer = await askDecoration().catch((error) => {
      console.log('loadData 请求失败:', error)
      if (refresh) reportFailure(error)
    })
    const record = answer && isOk(answer) ? answer.data : null
    if (isEmpty(record) || (inBrenlow && !('data' in record!))) {
      failed.value = deco_data.value === undefined
      blocks.giveUp()
      return false
    }
    about.home_zhuangti_id = record!.decoId ?? ''
    storage.set(KEY, record)
    updatePage(record, refresh ? 'refresh' : 'opening')
    const title = inBrenlow ? record!.name || record!.title || record!.subTitle : record!.siteName
    if (title) page.setTitle(title)
    return inBrenlow && itemsOf(record!).length > 0
  }

  return {
    deco_data,
    about,
    failed,
    loadData,
    /** What the phone kept of the last visit; nothing is drawn on the first one. */
    drawStored() {
      const record = storage.get<DecoPage>(KEY)
      if (!isEmpty(record)) updatePage(record, 'cache')
    },
    forget: () => storage.remove(KEY),
  }
}
