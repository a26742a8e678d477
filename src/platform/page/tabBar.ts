/*
 * Keeps the tab bar's entries and the reactive badge and red dot state that belongs to them. Calls
 * to `tabBar` write that state under a position, which is an index into `tabItems`, so reordering
 * the entries also means changing MESSAGE_TAB and CART_TAB.
 */
import { shallowReactive } from 'vue'
import type { RoutePath } from '@/config/pages'

const MESSAGE_TAB = 2
const CART_TAB = 3

export interface TabItem {
  pagePath: RoutePath
  iconPath: string
  selectedIconPath: string
  text: string
}

const item = (pagePath: RoutePath, icon: string, selectedIcon: string, text: string): TabItem => ({
  pagePath,
  iconPath: `static/tab-bar/${icon}.png`,
  selectedIconPath: `static/tab-bar/${selectedIcon}.png`,
  text,
})

export const tabItems = [
  item('/pages/index/index', 'home', 'home-selected', '首页'),
  item('/pages/category/category', 'cat', 'cat-selected', '分类'),
  item('/pages/chat/list', 'new', 'new_selected', '消息中心'),
  item('/pages/cart/cart', 'cart', 'cart-selected', '购物车'),
  item('/pages/user/user', 'mine', 'mine-selected', '我的'),
]

export const badges = shallowReactive<Record<number, string>>({})
export const redDots = shallowReactive<Record<number, boolean>>({})

/** Sets badges and red dots in the buyer's tab bar, by position. An empty string or 0 removes a badge. */
export const tabBar = {
  MESSAGE_TAB,
  CART_TAB,
  setBadge(index: number, text: string | number | undefined) {
    const shown = text ? String(text) : ''
    // Text that is not a number gives NaN, which is not above 99, so it stays unchanged; 100
    // becomes "99+".
    badges[index] = Number(shown) > 99 ? '99+' : shown
  },
  setRedDot(index: number, on: boolean) {
    redDots[index] = on
  },
}
