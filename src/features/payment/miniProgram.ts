import { appSettings } from '@/config/settings'
import { device } from '@/platform/device'
import { launchArguments } from '@/platform/launch'
import { launchMiniProgram } from '@/platform/miniProgram'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { session } from '@/store/session'

interface MiniProgramPayment {
  payType: string
  paySn: string
  /** 1 for a gift or the freight of a gift. */
  isLiPin?: 0 | 1
  giftId?: string
  /** 1 for an order of the points mall. */
  isJiFen?: 0 | 1
  jBrenlow?: number | string
}

/** Returns the address of the mini program's pay page. It contains the member's login, so it must never be logged. */
function payPath({ payType, paySn, isLiPin = 0, giftId = '', isJiFen = 0, jBrenlow }: MiniProgramPayment) {
  const fields = {
    payType,
    paySn,
    payMethodType: 'create',
    fromQelApp: 1,
    mobileType: device.isIos ? 3 : 2,
    access_token: session.token ?? '',
    refresh_token: session.refreshToken ?? '',
    ryx_login_time: storage.get('ryx_login_time') ?? '',
    isMemberType: session.side ?? '',
    isLiPin,
    giftId,
    isJiFen,
    ...(jBrenlow !== undefined && { jBrenlow }),
  }
  return `/expackage/order/payCcb?${Object.entries(fields)
    .map(([key, value]) => `${key}=${value}`)
    .join('&')}`
}

/** Pays with WeChat through the platform's mini program, which hands the result back as launch arguments. */
export const payInMiniProgram = (payment: MiniProgramPayment) =>
  launchMiniProgram({ id: appSettings.wxSmallSourceId, path: payPath(payment), type: appSettings.wxSmallType })

/** Whether another app's report, a JSON text, says that the payment was made. */
export function isPaidResult(text: string): boolean {
  try {
    return JSON.parse(text)?.isPayOk === true
  } catch {
    return false
  }
}

/** Returns whether the mini program has reported a payment. Clears the launch arguments, except the launcher's. */
function takeBackParams() {
  const text = launchArguments.read()
  if (!text || text.includes('startFromLauncher')) return false
  launchArguments.clear()
  return isPaidResult(text)
}

const ARGUMENTS_MS = 10

/** Calls `shown` each time the page appears, and says whether the mini program has reported a payment. */
export function useBackParams(shown: (isPayOk: boolean) => void) {
  const page = usePage()
  page.on('show', () => void page.timeout(() => shown(takeBackParams()), ARGUMENTS_MS))
  page.on('hide', () => launchArguments.clear())
}
