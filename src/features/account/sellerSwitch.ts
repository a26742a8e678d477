import { mobileVendorLoginMemberSwitchSeller } from '@/api/seller/front/vendor'
import { mobileStoreDetail } from '@/api/seller/seller/store'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { useStore } from '@/store'
import { saveClient, SELLER } from '@/utils/push-event'
import { dataOf, isOk, LoginExpired, Refusal, reportFailure } from '@/utils/request'

const HOME = '/pages/index/index'
const SELLER_HOME = '/seller_pages/index/index'
const REGISTERED = '/seller_register/operate/index/registerSucess'
const SETTLEMENT = '/seller_register/operate/index/registerResult'
const NO_SHOP = 267
const REFUSAL_MS = 2000
const BOTTOM_MS = 1000

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/** The member is a seller now; without the record of the shop there is nothing to show on that side. */
async function openShop() {
  try {
    storage.set('SELLER_INFO', await dataOf(mobileStoreDetail()))
    router.relaunch(SELLER_HOME)
  } catch (failure) {
    if (failure instanceof LoginExpired) throw failure
    if (failure instanceof Refusal && failure.message) toast(failure.message, { duration: REFUSAL_MS })
    else reportFailure(failure)
    await wait(REFUSAL_MS)
    useStore().setUserType('member')
    storage.remove('SELLER_INFO')
    storage.remove('STORE_STATUS')
    router.relaunch(HOME)
  }
}

/**
 * Changes to the seller side, which ends in another page: the seller's home, or how far the settlement of the shop is.
 * Throws when the switch is refused; the app is on the buyer side again then.
 */
export async function changeTab() {
  const store = useStore()
  storage.set('STORE_SHOW_BOTTOM', 1)
  store.setUserType('storeMember')
  if (Number(storage.get('STORE_STATUS')) === 200) return void router.relaunch(SELLER_HOME)

  try {
    const answer = await mobileVendorLoginMemberSwitchSeller()
    storage.set('STORE_STATUS', answer.state)
    if (isOk(answer)) {
      const seller = await dataOf(answer)
      setTimeout(() => storage.remove('STORE_SHOW_BOTTOM'), BOTTOM_MS)
      store.login(seller)
      store.setUserType('storeMember')
      saveClient(seller.vendorId, SELLER)
      storage.set('STORE_VENDORID', seller.vendorId)
      return void (await openShop())
    }
    const applyState = Number(answer.data?.applyState ?? -1)
    if (answer.state !== NO_SHOP || applyState < 0 || applyState > 4) throw new Refusal(answer)
    // The answer may tell no more than the state; the member stays who he is.
    store.login({ ...store.userInfo, ...answer.data })
    router.relaunch(applyState ? SETTLEMENT : REGISTERED)
  } catch (failure) {
    store.setUserType('member')
    // Only a switch that went through spares the next one its request.
    if (Number(storage.get('STORE_STATUS')) === 200) storage.remove('STORE_STATUS')
    throw failure
  }
}
