/*
 * Maps each block type to the component that draws it, the test that decides whether it appears,
 * and the properties it gets. A type without an entry gives undefined, which callers have to
 * handle. Entries that change a block pass on a copy, so the decoration data itself stays as it
 * was loaded.
 */
import type { Component } from 'vue'
import RichText from '@/components/controls/RichText.vue'
import Blank from '@/components/deco/items/Blank.vue'
import Divider from '@/components/deco/items/Divider.vue'
import Match from '@/components/deco/items/Match.vue'
import Navigation from '@/components/deco/items/Navigation.vue'
import Phone from '@/components/deco/items/Phone.vue'
import Pictures from '@/components/deco/items/Pictures.vue'
import type { DecoGoods, DecoItem } from '@/components/deco/types'
import Banners from './Banners.vue'
import PointsGoods from './PointsGoods.vue'
import PointsNotice from './PointsNotice.vue'
import SortList from './SortList.vue'

interface PointsItemType {
  view: Component
  shown: (item: DecoItem) => boolean
  /** Returns the view's properties. By default the view only gets `item`. */
  props?: (item: DecoItem) => object
}

/**
 * Accepts 1 and '1' alike. A missing setting becomes NaN, which hides the block.
 */
const on = ({ is_show }: DecoItem) => Number(is_show) === 1
/**
 * Requires an array, because `data` can also be an object, as in the `dapei` block.
 */
const filled = ({ data }: DecoItem) => Array.isArray(data) && data.length > 0
/**
 * Picture blocks are shown by style alone, without `is_show`: '7' is shown, '8' is not, and a
 * missing style becomes NaN and is not shown either.
 */
const FIRST_GROUP_OF_GOODS = 8

/** The views of the points mall's decoration blocks, by block type. */
export const pointsItemTypes: Record<string, PointsItemType | undefined> = {
  gonggao: { view: PointsNotice, shown: on },
  // The points mall ignores the block's settings for icon size and paging.
  nav: {
    view: Navigation,
    shown: (item) => on(item) && filled(item),
    props: (item) => ({ item: { ...item, show_set: '', slide: 0 } }),
  },
  kefu: { view: Phone, shown: on },
  fuwenben: { view: RichText, shown: on, props: ({ text }) => ({ html: text, class: 'text' }) },
  tupianzuhe: { view: Pictures, shown: ({ sele_style }) => Number(sele_style) < FIRST_GROUP_OF_GOODS },
  dapei: { view: Match, shown: on, props: (item) => ({ item: withAllGoods(item), class: 'inset' }) },
  fzx: { view: Divider, shown: on },
  lunbo: {
    view: Banners,
    shown: (item) => on(item) && filled(item),
    // A size of '750' becomes 750, while an empty, zero or non-numeric size becomes undefined
    // instead of 0 or NaN.
    props: ({ data, width, height }) => ({
      slides: data,
      width: Number(width) || undefined,
      height: Number(height) || undefined,
      dots: false,
    }),
  },
  tuijianshangpin: { view: PointsGoods, shown: (item) => item.show_style === 'small' || on(item) },
  fzkb: { view: Blank, shown: (item) => !!item.id && on(item) },
  more_tab: {
    view: SortList,
    shown: on,
    props: ({ data, border_radius }) => ({
      nav_list: data,
      isShowSale: false,
      borderRadius: border_radius,
      card_height: 225,
    }),
  },
}

/** Removes the state of the goods, because the points mall shows them in any state. */
function withAllGoods(item: DecoItem): DecoItem {
  // A block without `data` or `info` gets an empty list instead of an error.
  const info = (item.data?.info ?? []).map((goods: DecoGoods) => ({ ...goods, state: undefined }))
  return { ...item, data: { ...item.data, info } }
}
