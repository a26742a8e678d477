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

/** Values of this run of the app. The deployment's settings, which come last, replace values of the same name. */
export const globalData = {
  jBrenlow: 0 as number | string,
  ccbInfo: { ccbParamSJ: '', isLife: 1, mobileAppType: 1, cityid: '', userCityId: '' } as CcbInfo,
  bottomSateArea: 0 as number | string,
  openWxId: undefined as string | undefined,
  appInfo: { fromQelApp: 0, mobileAppType: 1 },

  /** Asks a guest to sign in, then returns to `route`. */
  goLogin: (route?: { path: string; query?: Record<string, unknown> }) => promptLogin({ returnTo: route ?? false }),

  ...appSettings,
}

/** Whether the app runs inside the campus app. */
export const isInCampusApp = () => !!Number(globalData.jBrenlow)
