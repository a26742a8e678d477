/*
 * Logs the user out as a guarded submit, by one of two ways. In the host app the local login is
 * dropped at once and the app is told; elsewhere the user confirms, the backend call runs first,
 * and then the login page opens.
 */
import { logout } from '@/api/frontLogin/oauth'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'
import { session, useStore } from '@/store'
import appEvent from '@/utils/app-event'
import { ccbLoginErr } from '@/utils/bank'
import { getCartNum } from '@/utils/cartBadge'
import { globalData } from '@/utils/globalData'
import { openLogin } from '@/utils/login'
import { signOff } from '@/utils/push-event'
import { useSubmit } from '@/utils/submit'

export function useLogout() {
  const page = usePage()
  const store = useStore()

  function forget() {
    store.logout()
    void getCartNum()
  }

  async function confirmLoginOut() {
    // Must be read before `forget` logs the store out.
    const refresh_token = session.refreshToken || store.userInfo.refresh_token
    // If this wait rejects, `forget` is not reached and the local login remains.
    await page.wait(signOff(() => logout({ refresh_token })))
    forget()
    // The login page may be open already, because the login had expired. It must not lead back to this page.
    storage.remove('fromurl')
    if (!router.current.settings.login)
      openLogin({ by: page.isTop ? 'redirect' : 'relaunch', returnTo: false, query: { source: 'loginOut' } })
  }

  return useSubmit(async () => {
    // With this value set, logging out ends here, before a dialog or a change to the store.
    if (globalData.ccbInfo?.ccbParamSJ) return ccbLoginErr('退出登陆！')
    if (appEvent.isInHostApp()) {
      forget()
      appEvent.loginOut()
      router.switchTab('/pages/user/user')
    } else if (await modal({ title: '提示', content: '确定要退出登录吗?' })) await confirmLoginOut()
  })
}
