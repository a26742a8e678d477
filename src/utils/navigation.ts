import { formatAddress, parseAddress, router, type RoutePath } from '@/platform/page'
import { storage } from '@/platform/storage'

const HOME = '/pages/index/index'
const SELLER_HOME = '/seller_pages/index/index'
const CLICK_LOCK_MS = 1500
const TAB_RETURNS = ['/pages/category/category', '/pages/index/information', '/pages/cart/cart', '/pages/user/user']
const LOGIN_PAGES = ['login', 'loginMobile', 'register', 'forgetPwd'].map((name) => `/user_middle/public/${name}`)

/** A page that refuses to close stays open. */
function backOr(home: RoutePath) {
  if (router.pages.length > 1) router.back()
  else router.relaunch(home)
}

export const $onBack = () => backOr(HOME)

export const $back = () => backOr(storage.get('isMemberType') === 'storeMember' ? SELLER_HOME : HOME)

/** After a login: back to the page that asked for it. */
export function $loginGoPage() {
  const { url, query, owner } =
    storage.get<{ url?: RoutePath; query?: Record<string, unknown>; owner?: string }>('fromurl') ?? {}
  storage.remove('fromurl')
  if (!url) return backOr(HOME)
  const isOfAnother = owner && owner !== router.current.owner
  if (isOfAnother || LOGIN_PAGES.includes(url)) return void router.relaunch(HOME)
  if (TAB_RETURNS.includes(url)) return void (router.switchTab(url) || router.relaunch(HOME))
  const address = { path: url, query }
  // The page that asked still lies below as the guest saw it; "back" must not lead to it again.
  if (router.below && formatAddress(router.below) === formatAddress(parseAddress(address))) router.back()
  if (!router.redirect(address)) router.relaunch(HOME)
}

const locked = new WeakSet<object>()

/** Runs the action unless the same page ran one in the last 1.5 seconds. */
export function $frequentyleClick(action: () => void) {
  const page = router.current
  if (locked.has(page)) return
  locked.add(page)
  page.timeout(() => locked.delete(page), CLICK_LOCK_MS)
  action()
}
