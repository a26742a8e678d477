import type { GoodsInfo } from '@/api/goods/types'
import type { DecoPage } from '@/api/system/front'
import type { OpenScreenPicture } from '@/components/deco/openScreen'
import type { DecoItem, Id } from '@/components/deco/types'
import type { UpdateOffer } from '@/utils/app-update-check'
import { prepareNotice } from './blocks'

/** A list that the decoration holds as a text; one that cannot be read counts as empty. */
function listIn<Row>(record: Partial<DecoPage>, field: 'data' | 'showTip'): Row[] {
  try {
    const list = JSON.parse(record[field] || '[]')
    return Array.isArray(list) ? list : []
  } catch (error) {
    console.log(`解析 pageDatas.${field} 失败:`, error)
    return []
  }
}

export const itemsOf = (record: Partial<DecoPage>) => listIn<DecoItem>(record, 'data')

/** The decoration as this phone draws it: static navigation is numbered, notices get their headline. */
export function prepareItems(items: DecoItem[], { headlines }: Partial<DecoPage>, spreaderPicture = ''): DecoItem[] {
  let navIndex = 0
  return items.map((item, index) => {
    if (item.type === 'nav' && Number(item.is_show) === 1 && item.show_set === 'no-turn') return { ...item, isNav: 1, navIndex: navIndex++ }
    if (item.type === 'gonggao') return prepareNotice(item, index, headlines)
    if (item.type !== 'tupianzuhe' || !spreaderPicture || !Array.isArray(item.data)) return item
    const at = item.data.findIndex(({ url_type }: DecoItem) => url_type === 'spreader_center')
    return { ...item, data: item.data.map((entry: DecoItem, n: number) => (n === at ? { ...entry, img: spreaderPicture, img_path: spreaderPicture } : entry)) }
  })
}

/**
 * The new items, but those that did not change as they are drawn already, with their live data. `texts` are the drawn
 * ones' contents by position.
 */
export function keepDrawn(next: DecoItem[], drawn: DecoItem[], texts: string[]) {
  const known = new Map(texts.map((text, at) => [text, drawn[at]]))
  const nextTexts = next.map((item) => JSON.stringify(item))
  return { items: next.map((item, at) => known.get(nextTexts[at]) ?? item), texts: nextTexts }
}

const MARKED = ['dapei', 'goods', 'tuijianshangpin']
const tabsOf = ({ type, data }: DecoItem): DecoItem[] => (type === 'more_tab' && Array.isArray(data) ? data : [])

/** Ids of the goods whose kind the page asks for, joined by ",". */
export const goodsToMark = (items: DecoItem[]) =>
  items
    .flatMap(tabsOf)
    .filter(({ data_type, ids }) => MARKED.includes(data_type) && ids?.length)
    .map(({ ids }) => String(ids))
    .join(',')

/** Tells the tabbed goods their kind; what does not change stays the same record. */
export function markGoods(items: DecoItem[], kinds: Pick<GoodsInfo, 'goodsId' | 'isVirtualGoods'>[]): DecoItem[] {
  const kindOf = new Map(kinds.map(({ goodsId, isVirtualGoods }) => [String(goodsId), isVirtualGoods]))
  const marked = (goods: GoodsInfo) => {
    const isVirtualGoods = kindOf.get(String(goods.goodsId)) ?? goods.isVirtualGoods
    return isVirtualGoods === goods.isVirtualGoods ? goods : { ...goods, isVirtualGoods }
  }
  return items.map((item) => {
    if (!tabsOf(item).length) return item
    return { ...item, data: tabsOf(item).map((tab) => (tab.data_type === 'goods' && tab.info ? { ...tab, info: (tab.info as unknown as GoodsInfo[]).map(marked) } : tab)) }
  })
}

/** The pictures over the opened page, and the size of the first in rpx. */
export function openScreenOf(record: Partial<DecoPage>) {
  const home_page_img = listIn<OpenScreenPicture>(record, 'showTip')
  const [first] = home_page_img
  return {
    home_page_img,
    width: first ? first.width || 0.75 * innerWidth * 1.8 : '',
    height: first ? first.height || 0.56 * innerHeight * 1.8 : '',
  }
}

/** The five settings about a system's newest version as an offer to install. */
export const updateOf = ([versionCode, versionCode_url, note, version, version_url]: (string | null)[]): UpdateOffer => ({
  version: version ?? '',
  versionCode: versionCode ?? '',
  now_url: '',
  version_url: version_url ?? '',
  versionCode_url: versionCode_url ?? '',
  silent: 0,
  force: 1,
  net_check: 1,
  note: note ?? '',
  terminal_type: 'user',
})

const REST = '本次可领取一张墟券，请进入【领券中心】领取剩余墟券。'

/** How many of a coupon one member may take. */
export function limitText(limitReceive: Id) {
  if (Number(limitReceive) === 1) return '限领1张'
  return Number(limitReceive) === 0 ? `不限制领取次数，${REST}` : `限领${limitReceive}张，${REST}`
}
