import { mobileVendorLoginMemberSwitchSeller } from '@/api/seller/front/vendor'
import { mobileStoreDetail } from '@/api/seller/seller/store'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { useStore } from '@/store'
import { saveClient, SELLER } from '@/utils/push-event'
import { isOk, LoginExpired, reportFailure, type Answer } from '@/utils/request'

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
    const answer = await mobileStoreDetail()
    if (!isOk(answer)) throw answer
    storage.set('SELLER_INFO', answer.data)
    router.relaunch(SELLER_HOME)
  } catch (failure) {
    if (failure instanceof LoginExpired) throw failure
    const { msg } = failure as Answer
    if (msg) toast(msg, { duration: REFUSAL_MS })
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
 * Throws the answer when the switch is refused; the app is on the buyer side again then.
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
      setTimeout(() => storage.remove('STORE_SHOW_BOTTOM'), BOTTOM_MS)
      store.login(answer.data)
      store.setUserType('storeMember')
      saveClient(answer.data.vendorId, SELLER)
      storage.set('STORE_VENDORID', answer.data.vendorId)
      return void (await openShop())
    }
    const applyState = Number(answer.data?.applyState ?? -1)
    if (answer.state !== NO_SHOP || applyState < 0 || applyState > 4) throw answer
    // The answer may tell no more than the state; the member stays who he is.
    store.login({ ...store.userInfo, ...answer.data })
    router.relaunch(applyState ? SETTLEMENT : REGISTERED)
  } catch (failure) {
    store.setUserType('member')
    throw failure
  }
}
