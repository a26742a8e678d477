/*
 * Builds the state and actions of a shop's home from the page query and provides them to the
 * components below. The decoration and the lists depend on each other through callbacks: a loaded
 * decoration opens the first view, and the lists ask whether the shop is decorated. The decoration
 * is requested once during setup, while the shop's record, headlines and cart count are requested
 * again whenever the page shows.
 */
import { inject, provide, reactive, type InjectionKey } from 'vue'
import type { ShelfGoods } from '@/api/goods/front/goods'
import { storeHeadlinesIndex } from '@/api/system/front/store'
import { addPiece } from '@/components/cart/addPiece'
import { router, usePage } from '@/platform/page'
import { modal } from '@/platform/ui'
import { getCartNum } from '@/utils/cartBadge'
import { useLoad } from '@/utils/load'
import { isSignedIn, openLogin } from '@/utils/login'
import { requireLogin } from '@/utils/loginGate'
import { openChat } from '@/utils/openChat'
import { reportRefusal, rowsOf } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import type { Id } from '@/utils/types'
import { arrowLeads, backKeyLeads, cartLine, goodsQuery, readEntry, searchQuery, tableCart } from './rules'
import { useShopDeco } from './useShopDeco'
import { useShopDetail } from './useShopDetail'
import { useShopLists } from './useShopLists'

const HOME = '/pages/index/index'

/** State and actions of a shop's home. Its widgets get them with `useShop()`. */
export function useShopHome() {
  const page = usePage()
  const entry = readEntry(page.query)
  const { vid, qrCodeId } = entry
  const cart = tableCart(entry)

  // `lists` is declared on the next line, so it may only be read inside the callback. That is
  // early enough, because the decoration is not requested until both exist.
  const deco = useShopDeco(entry, () => lists.showFirstView())
  const lists = useShopLists(entry, (): boolean => deco.decorated.value)
  const { detail, ...following } = useShopDetail(entry)
  const headlines = useLoad(() => rowsOf(storeHeadlinesIndex({ storeId: vid })), {
    immediate: false,
    report: reportRefusal,
  })
  // If `getCartNum` gives no number, the former count stays, or 0 at first. The explicit return
  // type is needed because the function refers to `cartNum` itself.
  const cartNum = useLoad(
    async (): Promise<number> => (await getCartNum({ cart, onTab: !cart })) ?? cartNum.data ?? 0,
    {
      immediate: false,
    },
  )
  const countCart = () => void (isSignedIn() && cartNum.reload())

  // Decided once, during setup. If login is needed, the decoration is not requested, and the
  // 'show' handler goes to the login instead of loading the rest.
  const mustSignIn = entry.needsLogin && !isSignedIn()
  if (!mustSignIn) void deco.home.reload()

  page.on('show', () => {
    if (mustSignIn) {
      const returnTo = { path: page.path, query: { vid, qrCodeId } }
      return openLogin({ by: 'relaunch', returnTo, query: { isNoBack: 'false' } })
    }
    if (!vid) return
    void detail.reload()
    void headlines.reload()
    countCart()
  })

  // Read at each call, because the stack of pages changes while this page lives.
  const stack = () => router.pages.map(({ path }) => path)

  // Gives true only if the user went back, the rules lead to the home page and the relaunch
  // succeeded.
  page.on('back', (from) => from === 'user' && backKeyLeads(entry, stack()) === 'home' && !!router.relaunch(HOME))

  // `reactive` unwraps the refs that are spread into it, so widgets read `shop.view` without
  // `.value`.
  const shop = reactive({
    entry,
    ...deco,
    ...lists,
    ...following,
    detail,
    headlines,
    cartNum,
    countCart,

    async goBack() {
      // Besides 'back' and 'home', the remaining result asks the user first, and declining leaves
      // the page open.
      const leads = arrowLeads(entry, stack())
      if (leads === 'back') router.back()
      else if (leads === 'home') router.relaunch(HOME)
      else if (await modal({ content: '退出后需要重新扫描二维码才能再进行扫码下单！' })) router.switchTab(HOME)
    },

    openGoods(productId: Id | undefined, goodsId: Id) {
      router.navigate({ path: '/standard/product/detail', query: goodsQuery(productId, goodsId, entry, detail.data) })
    },

    openSearch(category?: Id) {
      router.navigate({ path: '/standard/store/productSearch', query: searchQuery(entry, detail.data, category) })
    },

    openCart() {
      if (cart) router.navigate({ path: '/pages/cart/cart_live', query: { source: 'catering', ...cart, qrCodeId } })
      else router.switchTab('/pages/cart/cart')
    },

    /** Adds goods to the cart of the restaurant table. Undefined if no table code was scanned. */
    addCart:
      cart &&
      (async (goods: ShelfGoods) => {
        // The count and the statistics follow only if the user is signed in and `addPiece` reports
        // success.
        if (!requireLogin() || !(await addPiece(cartLine(goods, entry)))) return
        countCart()
        ryxStatEvent({ behaviorType: 'cart', goodsId: goods.goodsId, storeId: goods.storeId })
      }),

    openChat() {
      // Until the shop's record has loaded, the chat opens with `vid` and without name or logo.
      const { storeName, storeLogoUrl: storeLogo, storeId = vid } = detail.data ?? {}
      if (requireLogin()) openChat({ storeId, storeName, storeLogo }, { source: 'store' })
    },
  })
  provide(key, shop)
  return shop
}

/**
 * Declared below its first use, which works because `useShopHome` runs only after the module has
 * been evaluated.
 */
const key = Symbol('shop')

export const useShop = () => inject(key as InjectionKey<ReturnType<typeof useShopHome>>)!
