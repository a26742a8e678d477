import { computed, ref, shallowReactive, shallowRef } from 'vue'
import { cartCartList, cartChangeNum, cartCheckedCarts } from '@/api/business/front/cart'
import { fillCart } from '@/features/login/guestCart'
import { usePage } from '@/platform/page'
import { session, useStore } from '@/store'
import { getCartNum as markTab } from '@/utils/cartBadge'
import { guestLines } from '@/utils/guestCart'
import { openLogin } from '@/utils/login'
import { askLogin } from '@/utils/loginGate'
import { accessToken, dataOf, reportFailure, reportRefusal, sayNothing, type Report } from '@/utils/request'
import { guestCart } from './guestCart'
import { memberCart, type MemberCart } from './memberCart'
import { emptyCart, managedCart } from './rules'
import { NORMAL, TABLE } from './settle'
import { newTurns } from './turns'

/** One queue for the changes of all open carts, because two pages can show the same lines. */
const turns = newTurns()
const signedIn = () => accessToken() ?? ''

export interface CartOptions {
  /** Whether this is the cart tab. Only a cart outside the tab shows a guest's lines. */
  isTab?: boolean
}

/** Selects and loads the cart that a page shows: one of the member's carts, or the guest's cart. */
export function useCartState({ isTab = false }: CartOptions) {
  const page = usePage()
  const store = useStore()
  const { source, storeId } = page.query
  const isTable = !isTab && source === 'catering'
  const cartType = ref(isTable ? TABLE : (isTab && Number(page.query.cartType)) || NORMAL)

  const token = ref('')
  const userIsVirtually = ref(false)
  const guest = isTab ? null : guestCart()
  const carts = new Map<number, MemberCart>()
  const member = shallowRef<MemberCart>()

  const editFlag = ref(false)
  /** Ticks set in management mode (管理), by line id. They select lines to delete or collect, not to order. */
  const managed = shallowReactive(new Map<string, number>())
  const record = computed(() => (token.value ? member.value : guest)?.shown.value ?? emptyCart)
  const tempList = computed(() => (editFlag.value && token.value ? managedCart(record.value, managed) : record.value))
  const hasShops = computed(() => tempList.value.storeCartGroupList.length > 0)
  const loaded = computed(() => !token.value || !!member.value?.loaded.value)
  const empty = computed(() => loaded.value && !hasShops.value && !(isTab && tempList.value.invalidList.length))

  function openCart(type: number) {
    const ofTable = type === TABLE && storeId ? { storeId } : {}
    const load = async () => {
      const record = { ...emptyCart, ...(await dataOf(cartCartList({ cartType: type, ...ofTable }), null)) }
      store.operateCartData(record)
      return record
    }
    const select = (ids: string[], checked: number) =>
      cartCheckedCarts({ cartType: type, cartIds: ids.join(), checked })
    const count = (cartId: string, number: number) => cartChangeNum({ cartType: type, cartId, number })
    return memberCart({ load, select, count, mixed: type === TABLE }, turns)
  }

  /** Selects the signed-in member's cart, if any. After a login or logout it first closes all earlier carts. */
  function noticeMember() {
    userIsVirtually.value = Number(session.member?.isVirtually) === 1
    if (token.value !== signedIn()) {
      carts.forEach((cart) => cart.close())
      carts.clear()
      token.value = signedIn()
    }
    if (!token.value) return (member.value = undefined)
    const type = cartType.value
    if (!carts.has(type)) carts.set(type, openCart(type))
    return (member.value = carts.get(type))
  }
  noticeMember()

  const navToLogin = () => void (isTab ? askLogin({ prompt: false }) : openLogin())

  /** Number of lines in the guest's cart. The cart tab shows only this number and a login button. */
  const waiting = ref(0)

  const loads = ref(0)
  /** Whether there is no cart to show because loading failed. */
  const failed = computed(() => !loaded.value && !loads.value)

  async function getCartData(report: Report = reportRefusal) {
    const own = noticeMember()
    waiting.value = own ? 0 : guestLines().length
    loads.value++
    try {
      // If `fillCart` is slow to add the guest's lines, the cart is shown first and reloads when they are there.
      const showAgain = () => noticeMember() === own && void own?.load().catch(sayNothing)
      if (own && cartType.value === NORMAL) await fillCart(showAgain)
      if (own) await own.load()
      else guest?.load()
    } catch (failure) {
      report(failure)
    } finally {
      loads.value--
    }
  }

  /** Reloads the cart for the buyer. A network failure shows a toast, unless the page itself shows the failure. */
  const refresh = () => getCartData((failure) => (loaded.value ? reportFailure : reportRefusal)(failure))

  const ofPage = isTab ? {} : { storeId: isTable || source === 'live' ? storeId : '' }
  const getCartNum = () => markTab({ cart: { cartType: cartType.value, ...ofPage } })

  function cartTypeChange(type: number) {
    // Guests have only one cart. The cart tab does not show it, and opens the chosen cart after the login.
    if (signedIn() || isTab) cartType.value = type
    if (!signedIn()) return navToLogin()
    managed.clear()
    page.scrollTo(0)
    void refresh()
  }

  return {
    page,
    isTab,
    isTable,
    cartType,
    token,
    userIsVirtually,
    guest,
    member,
    editFlag,
    managed,
    tempList,
    hasShops,
    loaded,
    failed,
    empty,
    waiting,
    navToLogin,
    getCartData,
    refresh,
    getCartNum,
    cartTypeChange,
  }
}

export type CartState = ReturnType<typeof useCartState>
