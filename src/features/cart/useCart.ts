import { inject, provide, type InjectionKey } from 'vue'
import type { CartLine, CartShop, InvalidLine } from '@/api/business/front/cart'
import { askForHome } from '@/features/address/askForHome'
import { router } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { TABLE } from './settle'
import { useCartState, type CartOptions } from './state'
import { useEditing } from './useEditing'
import { useSettle } from './useSettle'

const rethrow = (failure: unknown) => {
  throw failure
}

const cartKey: InjectionKey<CartPage> = Symbol('cart')

/** Creates the cart of the current page. Components on this page get it from `useCartPage`. */
export function useCart(options: CartOptions = {}) {
  const state = useCartState(options)
  const editing = useEditing(state)
  const { page, isTab, isTable, editFlag, managed, getCartData, getCartNum } = state
  const { storeId, qrCodeId } = page.query

  const cart = {
    ...state,
    ...editing,
    ...useSettle(state),

    goGoodsDetail({ productId, goodsId, unionStoreId }: CartLine | InvalidLine) {
      const ofTable = isTable ? { cartType: TABLE, storeId, qrCodeId } : {}
      const query = { productId, goodsId, unionStoreId: unionStoreId || undefined, ...ofTable }
      router.navigate({ path: '/standard/product/detail', query })
    },
    toShopDetail: ({ storeId, unionStoreId }: CartShop) =>
      void router.navigate({ path: '/standard/store/shopHomePage', query: { vid: unionStoreId || storeId } }),
    goGoodsList: () => void router.navigate('/standard/product/list'),

    reload_cart() {
      void getCartData()
      void getCartNum()
    },
  }

  page.on('show', () => {
    editFlag.value = false
    managed.clear()
    void getCartData()
    void getCartNum()
    if (isTab && state.token.value) void askForHome(page)
  })
  // Reload when another page may have changed the cart, for instance by adding goods. `useLoad` retries failed reloads.
  useLoad(() => getCartData(rethrow), { immediate: false, renews: true })
  // Send changed quantities before the next page opens, because it may show or order the same lines.
  for (const leaving of ['hide', 'unload'] as const) page.on(leaving, () => state.member.value?.flush())
  page.on('pullDown', state.refresh)
  if (isTab) page.on('scroll', (top) => top > 0 && editing.closeMask())

  provide(cartKey, cart)
  return cart
}

export type CartPage = ReturnType<typeof useCart>

export function useCartPage(): CartPage {
  const cart = inject(cartKey)
  if (!cart) throw new Error('useCartPage() outside a cart')
  return cart
}
