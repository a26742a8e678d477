export type Tab = 'deco' | 'goods' | 'new' | 'coupons'
export type Bar = 'home' | 'goods' | 'categories'

/** View of a shop's home: the chosen entry of the bottom bar and, under "home", the chosen tab. */
export interface View {
  bar: Bar
  tab: Tab
  /** Shows the list of goods below the decoration. */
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

/** Returns the name of the list that a view shows, or undefined if it has none. */
export function listOf({ bar, tab, goodsBelow }: View) {
  if (bar === 'categories') return bar
  if (tab !== 'deco') return tab
  return goodsBelow ? 'goods' : undefined
}

/** Returns how many pixels the page scrolls before the title bar shows the search field. */
export const compactFrom = ({ bar }: View) => ({ home: 170, categories: 80, goods: -Infinity })[bar]
