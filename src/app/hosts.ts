import { mobileStoreDetail } from '@/api/seller/seller/store'
import { isSellerPage } from '@/config/pages'
import { afterConsent, HOME } from '@/features/boot/start'
import { setHuoYueDu } from '@/features/login/activity'
import { completeLogin } from '@/features/login/completeLogin'
import { endGuestCart, leaveCartBehind } from '@/features/login/guestCart'
import { loadLoginRecord } from '@/features/login/loadLoginRecord'
import { welcome } from '@/features/login/welcome'
import { whenContainerReady } from '@/platform/host'
import { miniRuntime } from '@/platform/miniProgram'
import { bus, router } from '@/platform/page'
import { Cancelled } from '@/platform/shell'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'
import { session, useStore, type Side } from '@/store'
import appEvent from '@/utils/app-event'
import { bankAnswers } from '@/utils/bank'
import { getCartNum } from '@/utils/cartBadge'
import { $loginGoPage, enterSellerSide } from '@/utils/navigation'
import { LoginExpired, reportFailure } from '@/utils/request'
import { askLoginAgain } from './login'

const HOST_SETTLES_MS = 200
const CONTAINER_SETTLES_MS = 1000

/** Switches to the seller's side after a host app has handed over a seller's login. */
async function loadSellerSide() {
  const answer = await mobileStoreDetail()
  if (answer?.code !== 200) return
  session.changeSide('storeMember')
  session.keepShop(answer.data)
  appEvent.reloadPage(storage.get('saveAppInfo') ?? {})
}

/** Continues the open pages after the host app has passed a login. Seller pages first need the seller's side. */
async function resumeAfterLogin() {
  try {
    if (router.current.settings.login) await $loginGoPage()
    else if (router.pages.some(({ path }) => isSellerPage(path))) await enterSellerSide(true)
  } catch (failure) {
    reportFailure(failure)
    // Keep the page and its input. `askLoginAgain()` has asked the host app for another login, or the next tap does.
    if (failure instanceof LoginExpired) return
    router.relaunch(HOME)
  }
  await welcome()
}

/** Handles a host app's answer without a login, such as after the user has signed out there. */
function endHostLogin() {
  // A guest keeps the cart and the open pages. Some seller pages load only after this event.
  if (!session.isSignedIn) return void bus.emit('store_token_set_over', { isSetStoreToken: 1 })
  useStore().logout()
  void getCartNum()
  router.relaunch(HOME)
}

/** Offers a restart once a newer version of the mini program is loaded. */
async function updataMpWeiXin() {
  const { update } = miniRuntime
  if (!update) return
  try {
    console.log('新版本:', await update.exists())
    await update.ready()
  } catch {
    return
  }
  if (!(await modal({ title: '更新提示', content: '新版本已经准备好，是否重启应用？' }))) return
  // Clear the storage, because the new version may use another data format.
  storage.clear()
  update.apply()
}

/** Defines the global functions that host apps and the bank's app call by name. */
export function exposeToHosts() {
  // Starts connecting to the host, so that its bridge is ready at the first tap that needs it.
  appEvent.isInHostApp()
  const store = useStore()
  Object.assign(window, bankAnswers, {
    appToSetToken(text: string) {
      if (!JSON.parse(text).access_token) return endHostLogin()
      store.appSetToken(text)
      leaveCartBehind()
      endGuestCart()
      void resumeAfterLogin()
    },
    appToSetSellerInfo: () =>
      void setTimeout(() => loadSellerSide().catch((error) => console.log('error:', error)), HOST_SETTLES_MS),
    setHuoYueDu,
    updataMpWeiXin,
  })
}

/** Signs in with the login that the partner app's container keeps for all its pages. */
export function readContainerLogin() {
  const store = useStore()
  whenContainerReady((bridge) => {
    const read = (key: string) =>
      new Promise<string | undefined>((success, fail) =>
        bridge.getLocalGlobalData({ key, success: ({ data }) => success(data), fail }),
      )
    async function takeLogin() {
      const access_token = await read('USER_ACCESS_TOKEN')
      const refresh_token = (await read('USER_REFRESH_TOKEN').catch(() => '')) ?? ''
      if (!access_token) throw new Error('the container knows no login')
      const isNew = access_token !== session.token
      if (isNew) {
        // The login may belong to another member: sign out until the backend says whose it is.
        session.expire()
        await completeLogin(router.current, loadLoginRecord({ access_token, refresh_token }), { leave: () => {} })
        // Close a login page that has opened meanwhile.
        if (router.current.settings.login) await $loginGoPage()
      }
      const side = ((await read('isMemberType').catch(() => '')) || 'member') as Side
      // Stay on the seller's side if the user switched there meanwhile, or before a reload.
      if (!session.isSeller) store.setUserType(side)
      // With the same login as at the last start, the member's record is already stored.
      if (isNew || !session.member) await welcome()
    }
    const start = () => {
      const wasGuest = !session.isSignedIn
      takeLogin().catch((failure) => {
        const hasEnded = failure instanceof LoginExpired
        // The user may have signed in while the backend checked the container's login.
        if (failure instanceof Cancelled || (hasEnded && session.isSignedIn)) return
        askLoginAgain(hasEnded && wasGuest ? 'navigate' : 'relaunch')
      })
    }
    // Wait until the user has given consent: the login page would cover the consent page.
    afterConsent(() => void setTimeout(start, CONTAINER_SETTLES_MS))
  })
}
