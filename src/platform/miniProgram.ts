import { service, unavailable } from './shell'

interface MiniPrograms {
  /** `type` is 0 for the released version, 1 for a test and 2 for a trial version. */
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
  /** Ends once it is loaded; rejects when that fails. */
  ready(): Promise<void>
  /** Starts anew with it. */
  apply(): void
}

/** What the app's pages have when they run as the platform's mini program. */
interface MiniRuntime {
  isInside(): boolean
  /** Its id at WeChat. */
  appId(): string
  /** Its newer version, where WeChat tells of one. `updataMpWeiXin()`, a global function, offers it to the member. */
  update?: MiniUpdate
  /** A fresh login code. */
  login(): Promise<string>
  /** Rejects when the payment failed or was cancelled. */
  requestPayment(payment: MiniPayment): Promise<void>
  /** Brings the app that opened the mini program to the front, with the text as its launch arguments. */
  launchApp(parameter: string): Promise<void>
  exit(): Promise<void>
  /** Back to the mini program that opened this one. */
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
