import type { GoodsInfo } from '@/api/goods/front/goods'
import { openDetail } from '@/components/goods/openDetail'
import { router, type RoutePath } from '@/platform/page'
import { isTable } from '../order'
import { same } from '../product'
import type { GoodsState } from '../state'

const CART = '/pages/cart/cart'

/** Returns the links of the storefront's goods page. At a restaurant table, the cart is that of the table. */
export function linksOf(state: GoodsState) {
  const open = (path: RoutePath, query: object) => void router.navigate({ path, query: { ...query } })

  function goToCart() {
    const { storeId, qrCodeId } = state.preParam
    if (isTable(state.preParam)) open('/pages/cart/cart_live', { source: 'catering', cartType: 3, storeId, qrCodeId })
    else router.switchTab(CART)
  }

  return {
    goToCart,
    openTab: (path: RoutePath) => void (path === CART ? goToCart() : router.switchTab(path)),

    goShopHome() {
      const { unionStoreId, qrCodeId } = state.preParam
      open('/standard/store/shopHomePage', { vid: unionStoreId ?? state.goodsData?.storeInf?.storeId, qrCodeId })
    },

    goProductDetail({
      defaultProductId: productId,
      goodsId,
      storeId,
      goodsImage: picture,
      goodsName: name,
    }: GoodsInfo) {
      const { preParam } = state
      // Goods of another shop cannot be ordered at the restaurant's table.
      const ofTable = isTable(preParam) && same(storeId, preParam.storeId) && { qrCodeId: preParam.qrCodeId, storeId }
      openDetail({ productId, goodsId, ...ofTable }, { picture, name })
    },

    toPlayPage() {
      const { goodsData, defaultProduct } = state
      open('/standard/product/video', { video_url: goodsData?.goodsVideo, posterImage: defaultProduct?.goodsPics?.[0] })
    },

    goEntrance() {
      const { freeQueueId, promotionId, goodsId } = state.preParam
      open('/extra/freeQueue/index', { freeQueueId: freeQueueId ?? promotionId, goodsId })
    },
  }
}
