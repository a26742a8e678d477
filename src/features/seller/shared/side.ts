import { mobileVendorLoginMemberSwitchSeller } from '@/api/seller/front/vendor'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { session, useStore, type LoginRecord } from '@/store'
import { withoutNulls } from '@/utils/answers'
import { saveClient, SELLER } from '@/utils/push-event'
import { dataOf, isOk, Refusal } from '@/utils/request'
import { loadShop } from './shop'

export const SELLER_HOME = '/seller_pages/index/index'
const REGISTERED = '/seller_register/operate/index/registerSucess'
export const SETTLEMENT = '/seller_register/operate/index/registerResult'
export const NO_SHOP = 267
/** Value of `applyState`: the shop application was approved and its fee is paid. */
const SETTLED = 4
const BOTTOM_MS = 1000

interface Options {
  /** Refuses a member without a shop instead of opening the shop application. */
  shopOnly?: boolean
  /** Whether the shop application was approved. The shop then opens even if the switch request returns `NO_SHOP`. */
  isSettled?: boolean
  /** Changes sides without opening another page. */
  stay?: boolean
  signedIn?: (seller: LoginRecord) => void
}

/** Opens the shop application (入驻): its progress, or the first page if the user has not applied yet. */
export const openSettlement = (hasApplied: boolean) => void router.relaunch(hasApplied ? SETTLEMENT : REGISTERED)

async function openShop(stay?: boolean) {
  try {
    await loadShop()
  } catch (failure) {
    // The next switch must send its request again: `changeTab` skips it while this state is stored.
    session.keepShopState(undefined)
    throw failure
  }
  if (!stay) router.relaunch(SELLER_HOME)
}

/**
 * Changes to the seller side and opens the seller's home or, without a shop, the shop application (入驻).
 * If the backend refuses, it returns to the buyer side and throws.
 */
export async function switchToSeller({ shopOnly, isSettled, stay, signedIn }: Options = {}) {
  const store = useStore()
  try {
    // The side changes only after the response: until then, the open page still calls the buyers' backend.
    const answer = await mobileVendorLoginMemberSwitchSeller()
    session.keepShopState(answer?.state)
    store.setUserType('storeMember')
    if (isOk(answer)) {
      const seller = await dataOf(answer)
      store.login(seller)
      saveClient(seller.vendorId, SELLER)
      signedIn?.(seller)
      return await openShop(stay)
    }
    const applyState = Number(answer?.data?.applyState ?? -1)
    // The backend may answer `NO_SHOP` although the shop is open.
    if (answer?.state === NO_SHOP && (isSettled || (shopOnly && applyState === SETTLED))) {
      await openShop(stay)
      return saveClient(session.shop?.vendorId, SELLER)
    }
    if (shopOnly || answer?.state !== NO_SHOP || !(applyState >= 0 && applyState <= 4)) throw new Refusal(answer)
    // The response may hold only the state, so keep the member's other data.
    store.login({ ...store.userInfo, ...withoutNulls(answer.data) })
    if (!stay) openSettlement(applyState > 0)
  } catch (failure) {
    store.setUserType('member')
    throw failure
  }
}

/** Changes to the seller side from the member centre. A seller who has entered the shop before needs no request. */
export async function changeTab() {
  storage.set('STORE_SHOW_BOTTOM', 1)
  if (session.mayEnterShop) {
    useStore().setUserType('storeMember')
    return void router.relaunch(SELLER_HOME)
  }
  await switchToSeller({
    signedIn({ vendorId }) {
      setTimeout(() => storage.remove('STORE_SHOW_BOTTOM'), BOTTOM_MS)
      session.keepShopState(200, vendorId)
    },
  })
}
