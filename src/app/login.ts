import { holdPages, router } from '@/platform/page'
import { session, useStore } from '@/store'
import appEvent, { hostRecord } from '@/utils/app-event'
import { afterBankLogin } from '@/utils/bank'
import { getCartNum } from '@/utils/cartBadge'
import { loginPage, returnAfterLogin } from '@/utils/login'
import { updateStatCommonProperty } from '@/utils/stat'

/**
 * The backend no longer knows the member: the host that shows the app signs in again, else the login page does. It lies
 * on top of what was open, which is there again once the same member is back.
 */
export function askLoginAgain(open: 'navigate' | 'relaunch' = 'navigate') {
  // The bank's login is on its way, and renews what is open.
  if (afterBankLogin()) return
  // Several calls can end so at once, and the timers of the pages that wait go on.
  if (!session.isSignedIn && router.current.settings.login) return
  const { path, query, owner } = router.current
  const wasMember = session.isSignedIn
  returnAfterLogin({ path, query }, owner)
  session.expire()
  updateStatCommonProperty({ memberId: 0 })
  useStore().setUserType('member')
  void getCartNum()
  if (wasMember) holdPages()
  if (appEvent.isInHostApp()) return appEvent.getSecretKey()
  const host = hostRecord()
  if (host) return appEvent.goAppLogin(host)
  router[open](loginPage())
}
