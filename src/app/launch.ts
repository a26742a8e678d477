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
import { endGuestCart, leaveCartBehind } from '@/features/login/guestCart'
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
import { enterBankMode, pendingBankLogin } from '@/utils/bank'
import { globalData } from '@/utils/globalData'
import { returnToHost } from '@/utils/hostReturn'
import { pushFn } from '@/utils/push-event'
import { openLogin } from '@/utils/login'
import { $loginGoPage, enterSellerSide } from '@/utils/navigation'
import { LoginExpired, onLoginExpired, reportFailure } from '@/utils/request'
import { changeToSellerBy } from '@/utils/sellerSide'
import { initStat } from '@/utils/stat'
import { until } from '@/utils/until'
import { takeHandedLogin } from './handedLogin'
import { exposeToHosts, readContainerLogin } from './hosts'
import { askLoginAgain } from './login'
import { reportPageViews } from './pageViews'

const SPLASH_MS = 3000
/** Pages that the maker's host app opens before it passes its login. So no login page opens there. */
const WAIT_FOR_HOST = ['/seller_im/list', '/seller_shops/info/index']
const HOME_LINE_MODELS = ['iPhone X', 'iPhone 11', 'iPhone 11 Pro Max', 'iPhone XR', 'iPhoneXS']

function keepLaunchQuery() {
  const query = Object.entries(parseQuery(location.search.slice(1)))
  storage.set('LaunchQuery', Object.fromEntries(query.map((pair) => pair.map(safeDecode))))
}

/**
 * Opens the requested page, or the pages from before a reload. New visitors see consent and guide first, except on the
 * mini program's pay page: the mini program has its own, empty storage.
 */
function openFirstPage(isMiniPay: boolean) {
  const restored = restorePages(owner.id)
  const isBooting = restored && router.pages[0].path === ENTRY
  if (restored && (isBooting || isMiniPay || !isNewVisitor())) return
  if (restored && ![GUIDE, NO_NETWORK].includes(router.current.path)) keepWanted(router.current)
  router.relaunch(ENTRY)
}

/** If a seller page is in front, opens the login page or switches to the seller's side before that page loads. */
function openSellerPage() {
  const page = router.current
  const { path, query } = page
  if (!isSellerPage(path) || (session.isSeller && session.isSignedIn)) return
  if (!session.isSignedIn && hostRecord() && WAIT_FOR_HOST.includes(path)) return
  if (!session.isSignedIn) return openLogin({ by: 'redirect', returnTo: { path, query } })
  // Don't mount the page yet: its requests would go to the buyer's backend.
  page.awake.value = false
  const open = () => void router.redirect({ path, query })
  enterSellerSide(true).then(open, (failure) => {
    // If the login has expired, the login page is now on top.
    if (!page.isTop) return
    reportFailure(failure)
    const home = router.relaunch(HOME)
    if (!(failure instanceof LoginExpired)) return
    // A host app shows its own login instead. If the user refuses it and leaves the home tab, forget the page.
    void until(() => session.isSignedIn || !home?.isTop).then(() => {
      if (!home?.isTop) return
      router.relaunch({ path, query })
      openSellerPage()
    })
  })
}

function restoreLogin() {
  const userInfo = session.isSignedIn && session.login
  if (!userInfo) return
  useStore().login(userInfo)
}

/** Runs after the bank's login. If that was slow, the first page shows a guest's data, or a login page is open. */
function welcomeFromBank() {
  if (!session.isSignedIn) return
  if (router.current.settings.login) void $loginGoPage()
  leaveCartBehind()
  endGuestCart()
  void welcome()
}

/** Starts the app inside a frame. It only shows the requested page: the app around the frame does the rest. */
function launchInFrame() {
  keepLaunchQuery()
  onLoginExpired(askLoginAgain)
  useStore().setUserType(session.side)
  restoreLogin()
  if (!restorePages()) router.switchTab(HOME)
}

export function launch() {
  const isMiniPay = takeHandedLogin()
  if (isFramed) return launchInFrame()
  const places = savedPlaces()
  if (!places) keepLaunchQuery()
  storage.remove('hasPopup')
  onLoginExpired(askLoginAgain)
  // A new start, or a reload with buyer pages only, begins on the buyer's side. Pages under `/seller_` keep the stored
  // side, because the pages for opening a shop belong to both sides. So does the empty page list of `/demo/enter`.
  const isBuyers = !places || (places.length > 0 && !places.some(({ path }) => path.startsWith('/seller_')))
  useStore().setUserType(isBuyers ? 'member' : session.side)
  initStat(globalData.statShowDebug, { equipmentType: 2, source: device.platform, memberId: 0, ip: '' })
  restoreLogin()
  globalData.bottomSateArea = HOME_LINE_MODELS.includes(device.model) ? '30rpx' : 0
  globalData.jBrenlow = storage.get('PAGE_SOURCE')?.jBrenlow || globalData.jBrenlow
  exposeToHosts()
  readContainerLogin()
  enterBankMode()
  void pendingBankLogin()?.then(welcomeFromBank)

  changeToSellerBy(async (options) =>
    (await import('@/features/seller/shared/side')).switchToSeller({ shopOnly: true, ...options }),
  )
  openFirstPage(isMiniPay)
  const [{ path: opened }] = router.pages
  setWayOut(() => router.current.path === opened && returnToHost())
  openSellerPage()
  // The tab pages belong to the buyer's side: opening one from the seller's side switches back.
  router.afterMove(({ path }) => {
    if (session.isSeller && router.current.settings.isTabBar && path === router.current.path)
      useStore().setUserType('member')
  })
  router.afterMove(() => {
    const { path, settings } = router.current
    pageShown({ path, swipeBack: settings.swipeBack, keyboard: settings.keyboard })
  })
  reportPageViews()
  openWantedAfterHome(openSellerPage)
  // Skip the entry page when the user has already consented, without loading its file.
  if (router.current.path === ENTRY) passEntry()
  // Must come last: a push message that started the app arrives at once, and opens its page over the first one.
  pushFn()
  if (!hasConsent() && !storage.get('osAgree')) return device.closeSplash()
  setTimeout(device.closeSplash, SPLASH_MS)
  void checkNetwork()
}
