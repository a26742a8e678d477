import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { GUIDE, HOME } from './start'

const TABS = ['/pages/category/category', '/pages/index/information', '/pages/cart/cart', '/pages/user/user']

/** Opens the page again that could not reach the backend. */
export function retry() {
  const { url, query = {} } = storage.get('REDIRECT_TO') ?? {}
  storage.remove('REDIRECT_TO')
  if (!url) return void router.relaunch(HOME)
  const opened =
    url === GUIDE
      ? router.relaunch(url)
      : TABS.includes(url)
        ? router.switchTab(url)
        : router.redirect({ path: url, query })
  if (!opened) router.relaunch(HOME)
}
