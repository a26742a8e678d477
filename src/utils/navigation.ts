import { isSellerPage, pages } from '@/config/pages'
import { formatAddress, parseAddress, resumePages, router, type RoutePath } from '@/platform/page'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'
import { isTransient, reportFailure } from './request'
import { onSellerSide } from './sellerSide'

const HOME = '/pages/index/index'
/** Tabs to return to after a login. `/pages/index/information` is no tab any more, so the home tab opens instead. */
const TABS = ['/pages/category/category', '/pages/index/information', '/pages/cart/cart', '/pages/user/user']

/** Goes back. The only open page is replaced by the buyer's or seller's home. A page may refuse to close. */
export const $back = () => router.leave()

/** Replaces the current page with a stored address, or with the home tab if that cannot open. */
export function reopen(path: RoutePath, query?: Record<string, unknown>) {
  if (TABS.includes(path)) return void (router.switchTab(path) || router.relaunch(HOME))
  const address = { path, query }
  // Below the login is the page that asked for it, with a guest's data. Close the login, and replace that page.
  if (router.below && formatAddress(router.below) === formatAddress(parseAddress(address))) router.back()
  if (!router.redirect(address)) router.relaunch(HOME)
}

/** Changes to the seller's side. Offers to retry if the network fails. `shopOnly` refuses members without a shop. */
export async function enterSellerSide(shopOnly: boolean): Promise<void> {
  try {
    await onSellerSide(() => {}, { stay: true, shopOnly })
  } catch (failure) {
    const question = {
      title: '提示',
      content: '网络不给力，暂时无法回到店铺',
      confirmText: '重试',
      cancelText: '回到首页',
    }
    if (!isTransient(failure) || !(await modal(question))) throw failure
    return enterSellerSide(shopOnly)
  }
}

/** After a login: returns to the page that asked for it, on the buyer's or seller's side. */
export async function $loginGoPage() {
  const login = router.current
  const { url, query, owner, side } = storage.get('fromurl') ?? {}
  storage.remove('fromurl')
  const isOfAnother = owner && owner !== router.current.owner
  if (isOfAnother || (url && 'login' in (pages[url] ?? {}))) return void router.relaunch(HOME)
  try {
    if (side === 'storeMember') await enterSellerSide(isSellerPage(url ?? ''))
  } catch (failure) {
    reportFailure(failure)
    return void router.relaunch(HOME)
  }
  // The user has already gone back, to a page that could not load for a guest.
  if (login.closed) return router.current.invalidate()
  if (resumePages(url && { path: url, query })) return
  if (url) reopen(url, query)
  else $back()
}
