import { pathOf, type Shared } from '@/components/deco/vote/sharing'
import { openApp } from '@/platform/browser'
import { BRIDGE_COMES_MS } from '@/platform/host'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'
import { session } from '@/store/session'
import appEvent, { rememberHost } from '@/utils/app-event'
import { globalData } from '@/utils/globalData'
import { isSignedIn, openLogin } from '@/utils/login'
import { readIds } from './rules'

const HOST = 'dravix'
const HOST_LOGIN_MS = 3000
const HAND_OFF_MS = 500

export const storedMemberId = () => session.member?.memberId

/** Provides the ids of the opened campaign or entry, the host app around it, and a login in that app or in this one. */
export function useVisit() {
  const page = usePage()
  const query = Object.keys(page.query).length ? page.query : (storage.get('LaunchQuery') ?? {})
  const source = rememberHost(query)

  function onLogin() {
    if (isSignedIn()) return
    if (!appEvent.isInHostApp()) return openLogin()
    void page.wait(new Promise<void>((resolve) => page.timeout(resolve, HOST_LOGIN_MS)), { text: '正在同步用户信息' })
    appEvent.getSecretKey()
  }

  return {
    ...readIds(query),
    query,
    source,
    canShare: !source.app,
    onLogin,

    /** Whether the visitor has logged in, as the host app says. If it does not answer, the app's own login counts. */
    isMember: () =>
      page.wait(
        new Promise<unknown>((tell) => {
          appEvent.isLogin((isMember) => page.closed || tell(isMember))
          page.timeout(() => tell(isSignedIn()), BRIDGE_COMES_MS)
        }),
      ),

    async askLogin(act: '报名' | '投票') {
      if (await modal({ content: `登录后才能${act}`, confirmText: '确认' })) onLogin()
    },

    /** Opens the campus app for a visitor who came by a link from the host app. Returns whether it did. */
    handsOff(subject: Shared) {
      if (storage.get('PAGE_SOURCE')?.app !== HOST) return false
      openApp(`brenlowapp://vote_detail?vote_url=${globalData.apiUrl}${pathOf(subject)}`)
      const content = '请使用“Brenlow”APP进行投票，如未下载，请到手机应用市场下载安装后投票！'
      page.later(HAND_OFF_MS, () => void modal({ title: '温馨提示', content, showCancel: false }))
      return true
    },
  }
}
