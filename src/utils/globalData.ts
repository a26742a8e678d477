import { appSettings } from '@/config/settings'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'

export interface CcbInfo {
  /** The bank's login code; bank mode is on while it is not empty. */
  ccbParamSJ: string
  isLife: number
  mobileAppType: number
  cityid: string
  userCityId: string
  constructBankUid?: string
}

/** What the app knows for one run; the deployment's settings are laid over it. */
export const globalData = {
  jBrenlow: 0 as number | string,
  ccbInfo: { ccbParamSJ: '', isLife: 1, mobileAppType: 1, cityid: '', userCityId: '' } as CcbInfo,
  bottomSateArea: 0 as number | string,
  openWxId: undefined as string | undefined,
  appInfo: { fromQelApp: 0, mobileAppType: 1 },

  /** Asks the guest to sign in, and keeps the page to return to. */
  async goLogin(route?: { path: string; query?: Record<string, unknown> }) {
    if (!(await modal({ title: '提示', content: '请登录', confirmColor: '#fc1c1c' }))) return
    if (route) storage.set('fromurl', { url: route.path, query: route.query })
    router.navigate('/user_middle/public/loginMobile')
  },

  ...appSettings,
}
