import { isSellerPage } from '@/config/pages'
import { isInContainer } from '@/platform/host'
import { router, type Query } from '@/platform/page'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'
import { session } from '@/store/session'

export const LOGIN_PAGE = '/user_middle/public/loginMobile'

/** The partner's container signs its members in itself: another login would not last there. */
export const loginPage = () => (isInContainer() ? '/user_middle/public/quickLogin' : LOGIN_PAGE)

interface Return {
  path: string
  query?: Record<string, unknown>
}

export interface LoginOptions {
  /** Where the login leads: the page in front unless another is named; `false` leaves what is stored. */
  returnTo?: Return | false
  by?: 'navigate' | 'redirect' | 'relaunch'
  /** For the login page. */
  query?: Query
}

export const isSignedIn = () => session.isSignedIn

/** With an `owner` the way back is for that member alone. */
export const returnAfterLogin = ({ path, query }: Return, owner?: string) =>
  storage.set('fromurl', {
    url: path,
    query,
    owner,
    side: isSellerPage(path) ? 'storeMember' : session.side,
  })

/**
 * The app's own login page, whoever shows the app. Pages mostly want `requireLogin` of `loginGate.ts`. The page that
 * asks waits below with what the guest has chosen; one that asks as it opens gives way, and is opened anew.
 */
export function openLogin({
  returnTo = router.current,
  by = router.current.mounted ? 'navigate' : 'redirect',
  query,
}: LoginOptions = {}) {
  if (returnTo) returnAfterLogin(returnTo)
  router[by]({ path: loginPage(), query })
}

/** The same after a question. */
export async function promptLogin({ text = '请登录', ...options }: LoginOptions & { text?: string } = {}) {
  if (await modal({ title: '提示', content: text })) openLogin(options)
  // What was tapped before may have stored its own target.
  else storage.remove('fromurl')
}
