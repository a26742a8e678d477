import { miniRuntime } from '@/platform/miniProgram'
import { formatAddress, parseQuery, safeDecode } from '@/platform/page'
import { storage } from '@/platform/storage'

const PAY_PAGES = /\/expackage\/order\/(payCcb|pay_mp_to_mp)$/
const KEYS = {
  access_token: 'USER_ACCESS_TOKEN',
  refresh_token: 'USER_REFRESH_TOKEN',
  ryx_login_time: 'ryx_login_time',
  isMemberType: 'isMemberType',
}

/**
 * The app opens the mini program's pay page with the member's login in the address. It is taken out before anything
 * else reads or keeps that address. Only the mini program uses it: elsewhere any link could replace the login.
 */
export function takeHandedLogin() {
  if (!PAY_PAGES.test(location.pathname)) return
  const query = parseQuery(location.search.slice(1))
  for (const [name, key] of Object.entries(KEYS)) {
    if (query[name] && miniRuntime.isInside()) storage.set(key, safeDecode(query[name]))
    delete query[name]
  }
  history.replaceState(history.state, '', formatAddress({ path: location.pathname, query }))
}
