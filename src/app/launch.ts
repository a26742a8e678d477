import {
  checkNetwork,
  ENTRY,
  GUIDE,
  hasConsent,
  HOME,
  isNewVisitor,
  keepWanted,
  NO_NETWORK,
  openWantedAfterHome,
  passEntry,
} from '@/features/boot/start'
import { welcome } from '@/features/login/welcome'
import { isSellerPage } from '@/config/pages'
import { device } from '@/platform/device'
import { isFramed } from '@/platform/frame'
import { owner } from '@/platform/owner'
import { parseQuery, restorePages, router, safeDecode, savedPlaces, setWayOut } from '@/platform/page'
import { pageShown } from '@/platform/screen'
import { storage } from '@/platform/storage'
import { session, useStore } from '@/store'
import { hostRecord } from '@/utils/app-event'
import { afterBankLogin, enterBankMode } from '@/utils/bank'
import { globalData } from '@/utils/globalData'
import { returnToHost } from '@/utils/hostReturn'
import { pushFn } from '@/utils/push-event'
import { openLogin } from '@/utils/login'
import { $loginGoPage, toShop } from '@/utils/navigation'
import { onLoginExpired, reportFailure } from '@/utils/request'
import { changeToSellerBy } from '@/utils/sellerSide'
import { initStat } from '@/utils/stat'
import { takeHandedLogin } from './handedLogin'
import { exposeToHosts, readContainerLogin } from './hosts'
import { askLoginAgain } from './login'
import { reportPageViews } from './pageViews'

const SPLASH_MS = 3000
/** The maker's host app opens these by themselves, and hands its login over once they are there. */
const WAIT_FOR_HOST = ['/seller_im/list', '/seller_shops/info/index']
const HOME_LINE_MODELS = ['iPhone X', 'iPhone 11', 'iPhone 11 Pro Max', 'iPhone XR', 'iPhoneXS']

function keepLaunchQuery() {
  const query = Object.entries(parseQuery(location.search.slice(1)))
  storage.set('LaunchQuery', Object.fromEntries(query.map((pair) => pair.map(safeDecode))))
}

/** A new visitor passes consent and guide first; whoever knows the app lands where the address leads. */
function openFirstPage() {
  const restored = restorePages(owner.id)
  const isBooting = restored && router.pages[0].path === ENTRY
  if (restored && (isBooting || !isNewVisitor())) return
  if (restored && ![GUIDE, NO_NETWORK].includes(router.current.path)) keepWanted(router.current)
  router.relaunch(ENTRY)
}

/** A seller's page that was opened by its address waits for the login, and until the app has changed to that side. */
function openSellerPage() {
  const page = router.current
  const { path, query } = page
  if (!isSellerPage(path) || (session.isSeller && session.isSignedIn)) return
  if (!session.isSignedIn && hostRecord() && WAIT_FOR_HOST.includes(path)) return
  if (!session.isSignedIn) return openLogin({ by: 'redirect', returnTo: { path, query } })
  // Nothing is drawn meanwhile: its calls would go to the other side's backend.
  page.awake.value = false
  const open = () => void router.redirect({ path, query })
  toShop(true).then(open, (failure) => {
    // His login may have ended: the login page lies above.
    if (!page.isTop) return
    reportFailure(failure)
    router.relaunch(HOME)
  })
}

function restoreLogin() {
  const userInfo = session.isSignedIn && session.login
  if (!userInfo) return
  useStore().login(userInfo)
}

/** The first page waits for the bank's login, but not for ever: then it was drawn for a guest, or has asked for a login. */
function welcomeFromBank() {
  if (!session.isSignedIn) return
  if (router.current.settings.login) void $loginGoPage()
  void welcome()
}

/** Inside a web view the app shows the page of its address; the app around it has done all else. */
function launchInFrame() {
  keepLaunchQuery()
  onLoginExpired(askLoginAgain)
  useStore().setUserType(session.side)
  restoreLogin()
  if (!restorePages()) router.switchTab(HOME)
}

export function launch() {
  takeHandedLogin()
  if (isFramed) return launchInFrame()
  const places = savedPlaces()
  if (!places) keepLaunchQuery()
  storage.remove('hasPopup')
  onLoginExpired(askLoginAgain)
  // A reload goes on where it was. The browser's "back" may lead to an earlier start, with the buyer's pages.
  // The settlement of a shop may be on either side.
  const isBuyers = !places || (places.length > 0 && !places.some(({ path }) => path.startsWith('/seller_')))
  useStore().setUserType(isBuyers ? 'member' : session.side)
  initStat(globalData.statShowDebug, { equipmentType: 2, source: device.platform, memberId: 0, ip: '' })
  restoreLogin()
  globalData.bottomSateArea = HOME_LINE_MODELS.includes(device.model) ? '30rpx' : 0
  globalData.jBrenlow = storage.get('PAGE_SOURCE')?.jBrenlow || globalData.jBrenlow
  exposeToHosts()
  readContainerLogin()
  enterBankMode()
  void afterBankLogin()?.then(welcomeFromBank)

  changeToSellerBy(async (options) =>
    (await import('@/features/seller/shared/side')).switchToSeller({ shopOnly: true, ...options }),
  )
  openFirstPage()
  const [{ path: opened }] = router.pages
  setWayOut(() => router.current.path === opened && returnToHost())
  openSellerPage()
  // The buyer's main pages are never on the seller's side, however one comes to them.
  router.afterMove(({ path }) => {
    if (session.isSeller && router.current.settings.isTabBar && path === router.current.path)
      useStore().setUserType('member')
  })
  router.afterMove(() => {
    const { path, settings } = router.current
    pageShown({ path, swipeBack: settings.swipeBack, keyboard: settings.keyboard })
  })
  reportPageViews()
  openWantedAfterHome()
  // Who has nothing to decide there never waits for the entry page's own file.
  if (router.current.path === ENTRY) passEntry()
  // Last: the notice that started the app is handed over at once, and opens its page over the first one.
  pushFn()
  if (!hasConsent() && !storage.get('osAgree')) return device.closeSplash()
  setTimeout(device.closeSplash, SPLASH_MS)
  void checkNetwork()
}
