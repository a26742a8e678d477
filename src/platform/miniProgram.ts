import { service, unavailable } from './shell'

interface MiniPrograms {
  /** `type`: 0 for the released version, 1 for a test version, 2 for a trial version. */
  launchMiniProgram(program: { id: string; path: string; type: number }): Promise<void>
}

export const { launchMiniProgram } = service<MiniPrograms>('miniProgram', {
  launchMiniProgram: async () => unavailable('请在手机 App 中打开小程序'),
})

interface MiniPayment {
  provider?: 'wxpay'
  timeStamp?: string
  nonceStr?: string
  package?: string
  signType: string
  paySign?: string
}

interface MiniUpdate {
  exists(): Promise<boolean>
  /** Resolves once the new version is loaded; rejects if that fails. */
  ready(): Promise<void>
  /** Restarts with the new version. */
  apply(): void
}

/** Functions that work only while the app runs as the platform's mini program. */
interface MiniRuntime {
  isInside(): boolean
  /** Returns the mini program's id at WeChat. */
  appId(): string
  /** Newer version, if WeChat reports one. The global function `updataMpWeiXin()` offers it to the user. */
  update?: MiniUpdate
  /** Returns a new login code. */
  login(): Promise<string>
  /** Rejects if the payment failed or was cancelled. */
  requestPayment(payment: MiniPayment): Promise<void>
  /** Returns to the app that opened the mini program. That app receives the text as its launch arguments. */
  launchApp(parameter: string): Promise<void>
  exit(): Promise<void>
  /** Returns to the mini program that opened this one. */
  navigateBack(extraData: object): Promise<void>
}

const outside = () => Promise.reject(new Error('not inside the mini program'))

export const miniRuntime = service<MiniRuntime>('miniRuntime', {
  isInside: () => false,
  appId: () => '',
  login: outside,
  requestPayment: outside,
  launchApp: outside,
  exit: outside,
  navigateBack: outside,
})
