import { holdPages, router } from '@/platform/page'
import { session, useStore } from '@/store'
import appEvent, { hostRecord } from '@/utils/app-event'
import { pendingBankLogin } from '@/utils/bank'
import { getCartNum } from '@/utils/cartBadge'
import { loginPage, returnAfterLogin } from '@/utils/login'
import { updateStatCommonProperty } from '@/utils/stat'
import { touchedAt } from '@/utils/taps'

/** Without a new tap, the host app is asked for another login only after this time. */
const ASK_AGAIN_MS = 60_000
let lastAsked = { at: -Infinity, tap: 0 }

/**
 * Asks the host app for a login, but only once per tap: if the backend rejects every login that the host app passes, the
 * app would otherwise ask without end. Users of a keyboard or a screen reader send no taps, so the time counts, too.
 */
function askHost(ask: () => void) {
  const [at, tap] = [performance.now(), touchedAt()]
  if (tap === lastAsked.tap && at - lastAsked.at < ASK_AGAIN_MS) return
  lastAsked = { at, tap }
  ask()
}

/**
 * Handles an expired login: a host app signs the member in again, otherwise the login page opens. By default it covers
 * the open pages, which continue once the same member has signed in again.
 */
export function askLoginAgain(open: 'navigate' | 'relaunch' = 'navigate') {
  // The bank's login is in progress, and will renew the open pages.
  if (pendingBankLogin()) return
  // The login page is already open: several requests can report the same expired login.
  if (!session.isSignedIn && router.current.settings.login) return
  const { path, query, owner } = router.current
  const wasMember = session.isSignedIn
  returnAfterLogin({ path, query }, owner)
  session.expire()
  updateStatCommonProperty({ memberId: 0 })
  useStore().setUserType('member')
  void getCartNum()
  if (wasMember) holdPages()
  if (appEvent.isInHostApp()) return askHost(appEvent.getSecretKey)
  const host = hostRecord()
  if (host) return askHost(() => appEvent.goAppLogin(host))
  router[open](loginPage())
}
