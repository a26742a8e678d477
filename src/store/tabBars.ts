import { tabItems, type TabItem } from '@/platform/page'

export type Side = 'member' | 'storeMember'

const sellerItem = (pagePath: TabItem['pagePath'], icon: string, text: string): TabItem => ({
  pagePath,
  iconPath: `static/tab-bar/${icon}.png`,
  selectedIconPath: `static/tab-bar/${icon}_active.png`,
  text,
})

/**
 * Tab pages by side. `FixedTabBar` shows those of sellers. Buyers see `platform/page/TabBar.vue` instead, which has
 * another message page.
 */
export const sideTabs: Record<Side, TabItem[]> = {
  member: tabItems.map((item) =>
    item.pagePath === '/pages/chat/list' ? { ...item, pagePath: '/standard/chat/list' } : item,
  ),
  storeMember: [
    sellerItem('/seller_pages/index/index', 'store_home', '首页'),
    sellerItem('/seller_goods/goodsList', 'goods', '商品'),
    sellerItem('/seller_order/index', 'order', '订单'),
    sellerItem('/seller_im/list', 'customerService', '客服'),
  ],
}
