import { BRIDGE_COMES_MS } from '@/platform/host'
import { formatAddress, router, type Page } from '@/platform/page'
import { toast } from '@/platform/ui'
import appEvent from './app-event'
import { afterBankLogin, ccbLoginErr } from './bank'
import { globalData } from './globalData'
import { isSignedIn, openLogin, promptLogin, type LoginOptions } from './login'

interface Options extends LoginOptions {
  /** The question before the login page; `false` for none. */
  prompt?: string | false
}

let endWait = () => {}

/** A link can name the host app in any browser: where its bridge never comes, the tap is answered here. */
function askHost(options: Options) {
  appEvent.getSecretKey()
  const page = router.current
  endWait()
  endWait = page.timeout(() => {
    if (page.isTop && !isSignedIn() && !appEvent.isInHostApp()) askLogin(options)
  }, BRIDGE_COMES_MS)
}

/** Has a guest sign in: by the host app that shows this one, by the bank's, else on the login page, which leads back. */
export function askLogin(given: Options = {}) {
  const { prompt, ...options } = given
  if (afterBankLogin()) toast('正在登录，请稍候')
  else if (appEvent.isInHostApp()) askHost(given)
  else if (globalData.ccbInfo?.ccbParamSJ) void ccbLoginErr('请重新登陆！')
  else if (prompt === false) openLogin(options)
  else void promptLogin({ ...options, text: prompt })
}

/** Before what only members may do: `if (!requireLogin()) return`. */
export function requireLogin(options?: Options) {
  if (isSignedIn()) return true
  askLogin(options)
  return false
}

/** For a seller's page as it opens: without a login it gives way to the login page, and should ask for nothing. */
export function requireSellerLogin(page: Page) {
  if (isSignedIn()) return true
  toast('请登陆！')
  openLogin({ by: 'redirect', returnTo: page, query: { source: 'loginOut', redirectUrl: formatAddress(page) } })
  return false
}
