import { BRIDGE_COMES_MS } from '@/platform/host'
import { formatAddress, router, type Page } from '@/platform/page'
import { toast } from '@/platform/ui'
import appEvent from './app-event'
import { ccbLoginErr, pendingBankLogin } from './bank'
import { globalData } from './globalData'
import { isSignedIn, openLogin, promptLogin, type LoginOptions } from './login'

interface Options extends LoginOptions {
  /** Text of the dialog before the login page. `false` opens the page without asking. */
  prompt?: string | false
}

let endWait = () => {}

/** Lets the host app sign the user in. If its bridge never appears, this is a plain browser: the app's login opens. */
function askHost(options: Options) {
  appEvent.getSecretKey()
  const page = router.current
  endWait()
  endWait = page.timeout(() => {
    if (page.isTop && !isSignedIn() && !appEvent.isInHostApp()) askLogin(options)
  }, BRIDGE_COMES_MS)
}

/** Asks a guest to sign in: through the host app, through the bank's app, or else on the login page. */
export function askLogin(given: Options = {}) {
  const { prompt, ...options } = given
  if (pendingBankLogin()) toast('正在登录，请稍候')
  else if (appEvent.isInHostApp()) askHost(given)
  else if (globalData.ccbInfo?.ccbParamSJ) void ccbLoginErr('请重新登陆！')
  else if (prompt === false) openLogin(options)
  else void promptLogin({ ...options, text: prompt })
}

/** Returns whether a member is signed in. If not, asks the guest to sign in: `if (!requireLogin()) return`. */
export function requireLogin(options?: Options) {
  if (isSignedIn()) return true
  askLogin(options)
  return false
}

/** Returns whether a seller page that opens may load its data. If not, the login page has already replaced it. */
export function requireSellerLogin(page: Page) {
  if (isSignedIn()) return true
  toast('请登陆！')
  openLogin({ by: 'redirect', returnTo: page, query: { source: 'loginOut', redirectUrl: formatAddress(page) } })
  return false
}
