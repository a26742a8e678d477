import { formatAddress, parseAddress, resumePages, router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { reportFailure } from './request'
import { onSellerSide } from './sellerSide'

const HOME = '/pages/index/index'
const TAB_RETURNS = ['/pages/category/category', '/pages/index/information', '/pages/cart/cart', '/pages/user/user']
const LOGIN_PAGES = ['login', 'loginMobile', 'register', 'forgetPwd'].map((name) => `/user_middle/public/${name}`)

/** One that stands alone gives way to the home of its side; a page that refuses to close stays open. */
export const $back = () => router.leave()
export const $onBack = $back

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
  if (!url) return $back()
  if (TAB_RETURNS.includes(url)) return void (router.switchTab(url) || router.relaunch(HOME))
  const address = { path: url, query }
  // The page that asked still lies below as the guest saw it; "back" must not lead to it again.
  if (router.below && formatAddress(router.below) === formatAddress(parseAddress(address))) router.back()
  if (!router.redirect(address)) router.relaunch(HOME)
}
