import type { Component } from 'vue'
import { asyncComponent } from '@/utils/asyncComponent'
import Blank from './items/Blank.vue'
import Divider from './items/Divider.vue'
import Goods from './items/Goods.vue'
import Navigation from './items/Navigation.vue'
import Notice from './items/Notice.vue'
import Phone from './items/Phone.vue'
import Pictures from './items/Pictures.vue'
import Search from './items/Search.vue'
import Slides from './items/Slides.vue'
import TopCarousel from './items/TopCarousel.vue'
import type { DecoItem } from './types'

// Loads a block that is rarely at the top of a page. All these blocks share one file.
const below = (name: keyof typeof import('./items/below')) =>
  asyncComponent(async () => (await import('./items/below'))[name])
const Text = asyncComponent(() => import('./items/Text.vue'))
const Votes = asyncComponent(() => import('./items/Votes.vue'))

export interface ItemType {
  view: Component
  /** Whether the block is drawn. */
  shown: (item: DecoItem, page: { vote_ids?: unknown }) => boolean
}

const on = ({ is_show }: DecoItem) => Number(is_show) === 1
const filled = ({ data }: DecoItem) => Array.isArray(data) && data.length > 0

/** The block types of the decoration editor. A new one needs a component and a row here. Unknown types draw nothing. */
export const itemTypes: Record<string, ItemType | undefined> = {
  search: { view: Search, shown: on },
  wengdian: { view: below('Shops'), shown: (item) => !!Number(item.is_show) && !!item.data?.info?.length },
  top_cat_nav: { view: TopCarousel, shown: filled },
  gonggao: { view: Notice, shown: on },
  nav: { view: Navigation, shown: (item) => on(item) && filled(item) },
  kefu: { view: Phone, shown: on },
  fuwenben: { view: Text, shown: on },
  tupianzuhe: { view: Pictures, shown: on },
  dapei: { view: below('Match'), shown: on },
  fzx: { view: Divider, shown: on },
  lunbo: { view: Slides, shown: (item) => on(item) && filled(item) },
  tuijianshangpin: { view: Goods, shown: (item) => (item.show_style === 'small' ? !!Number(item.is_show) : on(item)) },
  fzkb: { view: Blank, shown: (item) => !!item.id && on(item) },
  more_tab: { view: below('TabbedGoods'), shown: (item) => on(item) && filled(item) },
  live: { view: below('Lives'), shown: on },
  svideo: { view: below('Videos'), shown: on },
  toupiao: { view: Votes, shown: (item, { vote_ids }) => on(item) && !!vote_ids && !!item.voteObj },
}
