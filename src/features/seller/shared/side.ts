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
const BOTTOM_MS = 1000

interface Options {
  /** A member without a shop is refused, not led to the settlement. */
  shopOnly?: boolean
  /** The settlement record says that the shop is open. Its owner enters it even if the switch answers `NO_SHOP`. */
  isSettled?: boolean
  /** Without opening the seller's home. */
  stay?: boolean
  signedIn?: (seller: LoginRecord) => void
}

/** Where a seller account without a shop is led. */
export const openSettlement = (hasApplied: boolean) => void router.relaunch(hasApplied ? SETTLEMENT : REGISTERED)

async function openShop(stay?: boolean) {
  try {
    await loadShop()
  } catch (failure) {
    // Only a switch that went through spares the next one its request.
    session.keepShopState(undefined)
    throw failure
  }
  if (!stay) router.relaunch(SELLER_HOME)
}

/**
 * Changes to the seller side, which ends in another page: the seller's home, or how far the settlement of the shop is.
 * Throws when the switch is refused; the app is on the buyer side again then.
 */
export async function switchToSeller({ shopOnly, isSettled, stay, signedIn }: Options = {}) {
  const store = useStore()
  try {
    // Until the answer is there, what the buyer sees goes on calling the buyers' backend.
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
    if (isSettled && answer?.state === NO_SHOP) {
      await openShop(stay)
      return saveClient(session.shop?.vendorId, SELLER)
    }
    const applyState = Number(answer?.data?.applyState ?? -1)
    if (shopOnly || answer?.state !== NO_SHOP || !(applyState >= 0 && applyState <= 4)) throw new Refusal(answer)
    // The answer may tell no more than the state; the member stays who he is.
    store.login({ ...store.userInfo, ...withoutNulls(answer.data) })
    if (!stay) openSettlement(applyState > 0)
  } catch (failure) {
    store.setUserType('member')
    throw failure
  }
}

/** The switch of the member centre: a seller who comes back needs no request. */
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
