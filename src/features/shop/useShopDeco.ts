/*
 * Loads one shop's decoration and derives from it what the home page needs: the items, their live
 * blocks, the display-only flags of goods and whether the opening picture may show. Loading starts
 * when the caller reloads `home`. `ask` fetches and prepares the record, and `onLoad` then stores
 * the items, fills the blocks, starts the goods check and at last calls `opened`. For a closed
 * shop `onLoad` stops at once, so `opened` is not called.
 */
import { computed, ref, shallowRef } from 'vue'
import { goodsSearchHomeGoodsList } from '@/api/goods/front/goods'
import { decoStoreIndex, type DecoPage } from '@/api/system/front/deco'
import type { DecoGoods, DecoItem } from '@/components/deco/types'
import { useLiveBlocks } from '@/features/decoration/blocks'
import { itemsOf, openScreenOf, prepareItems } from '@/features/decoration/record'
import { device } from '@/platform/device'
import { $filterInvalidGoods } from '@/utils/common'
import { useLoad } from '@/utils/load'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { mayShowScreen, type ShopEntry } from './rules'

const CLOSED = 257
const GOODS_TABS = ['dapei', 'goods', 'tuijianshangpin']

interface DecoTab {
  data_type: string
  ids?: Id[] | string
  info?: DecoGoods[]
}

const tabsIn = ({ type, data }: DecoItem): DecoTab[] => (type === 'more_tab' && Array.isArray(data) ? data : [])

/** Loads a shop's decoration (装修) and opening picture. Calls `opened` when `decorated` is known. */
export function useShopDeco({ vid, packet }: ShopEntry, opened: () => void) {
  const deco_data = shallowRef<DecoItem[]>()
  const blocks = useLiveBlocks(deco_data, 'shop', vid)
  const screenOpen = ref(false)

  async function ask() {
    const os = ['android', 'ios'].includes(device.platform) ? device.platform : ''
    const answer = vid ? await decoStoreIndex({ storeId: vid, os }) : undefined
    // Without a `vid` no request is sent and `answer` is undefined. Counting that as closed keeps
    // `answer!` below from being reached.
    const closed = !vid || answer?.state === CLOSED
    const record: Partial<DecoPage> = closed ? {} : await dataOf(answer!, {})
    return { closed, items: prepareItems(itemsOf(record), record), screen: openScreenOf(record) }
  }

  // Loads which goods of the decoration are for display only (展示商品). The decoration itself does not say it.
  async function checkGoods() {
    const tabs = deco_data.value!.flatMap(tabsIn).filter(({ data_type }) => GOODS_TABS.includes(data_type))
    // `ids` may be an array or a string. `flatMap` spreads the array and keeps the string whole,
    // so [1, 2] and '3,4' give '1,2,3,4'.
    const goodsIds = tabs.flatMap(({ ids }) => ids ?? []).join(',')
    const rows = goodsIds ? await rowsOf(goodsSearchHomeGoodsList({ goodsIds })) : []
    const kinds = new Map(rows.map(({ goodsId, isVirtualGoods }) => [String(goodsId), isVirtualGoods]))
    // Only 'goods' tabs are updated, in place. Goods that the answer does not name keep their
    // flag.
    for (const goods of tabs.flatMap(({ data_type, info }) => (data_type === 'goods' && info) || []))
      goods.isVirtualGoods = kinds.get(String(goods.goodsId)) ?? goods.isVirtualGoods
    return true
  }

  // Must not run before `onLoad` has set `deco_data`, because `checkGoods` reads its value without
  // a check.
  const checked = useLoad(checkGoods, { immediate: false, report: sayNothing })

  const home = useLoad(ask, {
    immediate: false,
    onLoad({ closed, items, screen }) {
      if (closed) return
      deco_data.value = $filterInvalidGoods(items).map(blocks.awaiting)
      blocks.fillBlocks()
      void checked.reload()
      screenOpen.value = mayShowScreen(vid, screen.home_page_img)
      // Comes last because the callback reads `decorated`, which depends on `deco_data`.
      opened()
    },
  })

  // Links in the decoration would lose the red packet that is being spent, so the plain goods list is shown then.
  const decorated = computed(() => !packet && !!deco_data.value?.length)
  return { home, checked, deco_data, screenOpen, decorated }
}
