export type Tab = 'deco' | 'goods' | 'new' | 'coupons'
export type Bar = 'home' | 'goods' | 'categories'

/** What a shop's home shows: the entry of the bottom bar, and on "home" a tab. */
export interface View {
  bar: Bar
  tab: Tab
  /** The goods follow the decoration. */
  goodsBelow?: boolean
}

const TABS: { value: Tab; label: string; icon: string }[] = [
  { value: 'deco', label: '网店首页', icon: 'shop' },
  { value: 'goods', label: '全部商品', icon: 'bag' },
  { value: 'new', label: '商品上新', icon: 'new-arrival' },
  { value: 'coupons', label: '墟劵', icon: 'coupon' },
]

export const BARS: { value: Bar; label: string; icon: string }[] = [
  { value: 'home', label: '首页', icon: 'shop' },
  { value: 'goods', label: '商品', icon: 'bag' },
  { value: 'categories', label: '分类', icon: 'label' },
]

export const tabsOf = (decorated: boolean) => TABS.slice(decorated ? 0 : 1)

export const firstView = (decorated: boolean, onGoods: boolean): View => ({
  bar: 'home',
  tab: decorated && !onGoods ? 'deco' : 'goods',
})

export const viewOfBar = (bar: Bar, decorated: boolean): View =>
  bar === 'home' ? { ...firstView(decorated, false), goodsBelow: decorated } : { bar, tab: 'goods' }

/** The list that is on screen, and pages on at the bottom. */
export function listOf({ bar, tab, goodsBelow }: View) {
  if (bar === 'categories') return bar
  if (tab !== 'deco') return tab
  return goodsBelow ? 'goods' : undefined
}

/** How far the page scrolls before the search moves into the title bar, in pixels. */
export const compactFrom = ({ bar }: View) => ({ home: 170, categories: 80, goods: -Infinity })[bar]
