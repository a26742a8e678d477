import { isSellerPage } from '@/config/pages'
import { isInContainer } from '@/platform/host'
import { router, type Query } from '@/platform/page'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'
import { session } from '@/store/session'

export const LOGIN_PAGE = '/user_middle/public/loginMobile'

/** Returns the path of the login page. Inside the partner app it is a separate one, which uses that app's login. */
export const loginPage = () => (isInContainer() ? '/user_middle/public/quickLogin' : LOGIN_PAGE)

interface Return {
  path: string
  query?: Record<string, unknown>
}

export interface LoginOptions {
  /** The page to open after the login, by default the one in front. `false` leaves the stored page as it is. */
  returnTo?: Return | false
  by?: 'navigate' | 'redirect' | 'relaunch'
  /** Query of the login page. */
  query?: Query
}

export const isSignedIn = () => session.isSignedIn

/** Stores the page to open after the login. With `owner`, only that member returns to it. */
export const returnAfterLogin = ({ path, query }: Return, owner?: string) =>
  storage.set('fromurl', {
    url: path,
    query,
    owner,
    side: isSellerPage(path) ? 'storeMember' : session.side,
  })

/**
 * Opens the app's own login page. Pages should normally call `requireLogin()`, which also handles host apps. The
 * calling page stays open below. A page that is still opening is replaced, and opens again after the login.
 */
export function openLogin({
  returnTo = router.current,
  by = router.current.mounted ? 'navigate' : 'redirect',
  query,
}: LoginOptions = {}) {
  if (returnTo) returnAfterLogin(returnTo)
  router[by]({ path: loginPage(), query })
}

/** Asks in a dialog whether to sign in, then opens the login page. */
export async function promptLogin({ text = '请登录', ...options }: LoginOptions & { text?: string } = {}) {
  if (await modal({ title: '提示', content: text })) openLogin(options)
  // Removes the return page that the caller may have stored.
  else storage.remove('fromurl')
}
