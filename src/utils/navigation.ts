import { formatAddress, parseAddress, resumePages, router, type RoutePath } from '@/platform/page'
import { storage } from '@/platform/storage'
import { reportFailure } from './request'
import { onSellerSide } from './sellerSide'

const HOME = '/pages/index/index'
const TABS = ['/pages/category/category', '/pages/index/information', '/pages/cart/cart', '/pages/user/user']
const LOGIN_PAGES = ['login', 'loginMobile', 'register', 'forgetPwd'].map((name) => `/user_middle/public/${name}`)

/** One that stands alone gives way to the home of its side; a page that refuses to close stays open. */
export const $back = () => router.leave()

/** Puts a page whose address was kept in the place of the one on top; the home tab where it cannot open. */
export function reopen(path: RoutePath, query?: Record<string, unknown>) {
  if (TABS.includes(path)) return void (router.switchTab(path) || router.relaunch(HOME))
  const address = { path, query }
  // The page that asked still lies below as the guest saw it; "back" must not lead to it again.
  if (router.below && formatAddress(router.below) === formatAddress(parseAddress(address))) router.back()
  if (!router.redirect(address)) router.relaunch(HOME)
}

/** After a login: back to the page that asked for it, on its side. */
export async function $loginGoPage() {
  const { url, query, owner, side } = storage.get('fromurl') ?? {}
  storage.remove('fromurl')
  const isOfAnother = owner && owner !== router.current.owner
  if (isOfAnother || (url && LOGIN_PAGES.includes(url))) return void router.relaunch(HOME)
  try {
    if (side === 'storeMember') await onSellerSide(() => {}, { stay: true })
  } catch (failure) {
    reportFailure(failure)
    return void router.relaunch(HOME)
  }
  if (resumePages()) return
  if (url) reopen(url, query)
  else $back()
}
