import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { useStore } from '@/store'
import appEvent from '@/utils/app-event'
import { getCartNum } from '@/utils/cartBadge'
import { LOGIN_PAGE, returnAfterLogin } from '@/utils/login'

/** The backend no longer knows the member: the host that shows the app signs in again, else the login page does. */
export function askLoginAgain() {
  const store = useStore()
  store.setUserType('member')
  store.logout()
  void getCartNum()
  if (storage.get('PAGE_SOURCE')?.platform === 'dravix') return appEvent.getSecretKey()
  const host = storage.get('saveAppInfo')
  if (host?.fromQelApp) return appEvent.goAppLogin(host)

  const { path, query, owner } = router.current
  if (!path.includes('/login')) returnAfterLogin({ path, query }, owner)
  // Several calls can end so at once; what was typed on the login page stays.
  if (path !== LOGIN_PAGE) router.redirect(LOGIN_PAGE)
}
