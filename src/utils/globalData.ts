import { appSettings } from '@/config/settings'
import { promptLogin } from './login'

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
  goLogin: (route?: { path: string; query?: Record<string, unknown> }) => promptLogin({ returnTo: route ?? false }),

  ...appSettings,
}

/** Whether the app runs inside the campus app. */
export const isInCampusApp = () => !!Number(globalData.jBrenlow)
