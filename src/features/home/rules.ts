import type { GoodsInfo } from '@/api/goods/front/goods'
import type { DecoItem } from '@/components/deco/types'
import type { Id } from '@/utils/types'

/**
 * Returns the new items. An unchanged item is replaced by the drawn one, which already has its loaded contents.
 * `texts` are the drawn items as JSON, from before their contents were loaded.
 */
export function keepDrawn(next: DecoItem[], drawn: DecoItem[], texts: string[]) {
  const known = new Map(texts.map((text, at) => [text, drawn[at]]))
  const nextTexts = next.map((item) => JSON.stringify(item))
  return { items: next.map((item, at) => known.get(nextTexts[at]) ?? item), texts: nextTexts }
}

const MARKED = ['dapei', 'goods', 'tuijianshangpin']
const tabsOf = ({ type, data }: DecoItem): DecoItem[] => (type === 'more_tab' && Array.isArray(data) ? data : [])

/** Returns the ids of the goods in tabs whose kind (`isVirtualGoods`) has to be loaded, joined by ",". */
export const goodsToMark = (items: DecoItem[]) =>
  items
    .flatMap(tabsOf)
    .filter(({ data_type, ids }) => MARKED.includes(data_type) && ids?.length)
    .map(({ ids }) => String(ids))
    .join(',')

/** Writes the loaded kinds into the goods in tabs. Goods whose kind is unchanged keep their object. */
export function markGoods(items: DecoItem[], kinds: Pick<GoodsInfo, 'goodsId' | 'isVirtualGoods'>[]): DecoItem[] {
  const kindOf = new Map(kinds.map(({ goodsId, isVirtualGoods }) => [String(goodsId), isVirtualGoods]))
  const marked = (goods: GoodsInfo) => {
    const isVirtualGoods = kindOf.get(String(goods.goodsId)) ?? goods.isVirtualGoods
    return isVirtualGoods === goods.isVirtualGoods ? goods : { ...goods, isVirtualGoods }
  }
  return items.map((item) => {
    if (!tabsOf(item).length) return item
    return {
      ...item,
      data: tabsOf(item).map((tab) =>
        tab.data_type === 'goods' && tab.info
          ? { ...tab, info: (tab.info as unknown as GoodsInfo[]).map(marked) }
          : tab,
      ),
    }
  })
}

const REST = '本次可领取一张墟券，请进入【领券中心】领取剩余墟券。'

/** Returns the text that tells how many of a coupon one member may take. */
export function limitText(limitReceive: Id) {
  if (Number(limitReceive) === 1) return '限领1张'
  return Number(limitReceive) === 0 ? `不限制领取次数，${REST}` : `限领${limitReceive}张，${REST}`
}
