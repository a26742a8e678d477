import { miniRuntime } from '@/platform/miniProgram'
import { formatAddress, parseQuery, safeDecode } from '@/platform/page'
import { storage } from '@/platform/storage'
import { session, type Side } from '@/store'

const PAY_PAGES = /\/expackage\/order\/(payCcb|pay_mp_to_mp)$/
const KEYS = ['access_token', 'refresh_token', 'ryx_login_time', 'isMemberType'] as const

/**
 * Takes over the login that the phone app adds to the address of the mini program's pay page. Removes it from the
 * address, so that other code does not store it. Browsers ignore the login: any link could contain one. Returns
 * whether the app runs as the mini program, on its pay page.
 */
export function takeHandedLogin() {
  if (!PAY_PAGES.test(location.pathname)) return false
  const query = parseQuery(location.search.slice(1))
  const [access_token, refresh_token, loginTime, side] = KEYS.map((key) => safeDecode(query[key]))
  if (miniRuntime.isInside() && access_token) {
    session.begin({ access_token, refresh_token })
    if (loginTime) storage.set('ryx_login_time', loginTime)
    if (side) session.changeSide(side as Side)
  }
  KEYS.forEach((key) => delete query[key])
  history.replaceState(history.state, '', formatAddress({ path: location.pathname, query }))
  return miniRuntime.isInside()
}
