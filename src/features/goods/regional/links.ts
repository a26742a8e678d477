/*
 * Builds the navigation actions of the goods page on top of the storefront's links. Most actions
 * look for a host app at the moment of the tap and then either call that app or use the page's own
 * router. Playing and the cart are passed on from the storefront unchanged.
 */
import type { GoodsInfo } from '@/api/goods/front/goods'
import { router, type RoutePath } from '@/platform/page'
import type { HostRecord } from '@/store/stored'
import appEvent, { hostRecord } from '@/utils/app-event'
import type { GoodsState } from '../state'
import { linksOf as storefrontLinks } from '../storefront/links'

/**
 * Positions of the tabs in the host app. A path not listed here opens tab 0.
 */
const HOST_TABS: Partial<Record<RoutePath, number>> = { '/pages/cart/cart': 1, '/pages/user/user': 2 }

function inHostOr(there: (host: HostRecord) => void, here: () => unknown) {
  const host = hostRecord()
  if (host) there(host)
  else here()
}

/** Returns the links of the regional goods page. Inside a host app, shops, goods and tabs open in that app. */
export function linksOf(state: GoodsState) {
  const { toPlayPage, goToCart, goShopHome } = storefrontLinks(state)
  return {
    toPlayPage,
    goToCart,
    goShopHome: () =>
      inHostOr((host) => appEvent.goShopHome(host, state.goodsData?.storeInf?.storeId ?? ''), goShopHome),
    openTab: (path: RoutePath) =>
      inHostOr(
        (host) => appEvent.goChangeTab(host, HOST_TABS[path] ?? 0),
        () => router.switchTab(path),
      ),
    // Goods without a default product pass on an empty id.
    goProductDetail: ({ defaultProductId: productId = '' }: GoodsInfo) =>
      inHostOr(
        (host) => appEvent.goGoodsDetail(host, productId),
        () => router.navigate({ path: '/standard/product/detail', query: { productId } }),
      ),
  }
}
