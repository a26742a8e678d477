import { appSettings } from '@/config/settings'
import { firstNumber } from './calls'
import { service } from './shell'

/*
 * Calls to the apps that can show this app. One of them is the host app, by the same maker. Its `mobileType` is 2 on
 * Android, where it adds the object `vUdevEdizoz`. Any other value means iOS, where it adds a message bridge.
 */
export type MobileType = number | string | undefined
type Callback = (value: unknown) => void
const ANDROID = 2

interface IosBridge {
  registerHandler(name: string, handler: (data: unknown, respond: Callback) => void): void
  callHandler(name: string, data: object, answer?: Callback): void
}

/** Bridge to the container of the partner's super-app. */
export interface ContainerBridge {
  ready(run: () => void): void
  getLocalGlobalData(options: { key: string; success: (answer: { data?: string }) => void; fail?: Callback }): void
  setLocalGlobalData(options: { key: string; data: unknown; scope: string[] }): void
  getLoginCode(options: { success: Callback; fail?: Callback }): void
  getUserInfoCode(options: { success: Callback; fail?: Callback }): void
  shareWebpage(options: {
    data: { title: string; desc: string; url: string; icon: string }
    scene: 'WXSession'
    success?: Callback
    fail?: Callback
  }): void
}

declare global {
  interface Window {
    vUdevEdizoz?: Record<string, ((...args: unknown[]) => unknown) | undefined>
    WebViewJavascriptBridge?: IosBridge
    WVJBCallbacks?: ((bridge: IosBridge) => void)[]
    JSBridge?: ContainerBridge
    CCBBridge?: { requestNative(request: string, answerMethod: string): void }
    mbspay?: { directpay(payData: string): void }
  }
}

function withIosBridge(run: (bridge: IosBridge) => void) {
  if (window.WebViewJavascriptBridge) return run(window.WebViewJavascriptBridge)
  if (window.WVJBCallbacks) return void window.WVJBCallbacks.push(run)
  window.WVJBCallbacks = [run]
  // The host app installs its bridge when it sees this address load.
  const signal = document.createElement('iframe')
  signal.style.display = 'none'
  signal.src = 'https://__bridge_loaded__'
  document.documentElement.append(signal)
  setTimeout(() => signal.remove(), 0)
}

/** Calls the host app. Android takes the values of `data` as separate arguments, unless `args` lists others. */
function call(
  mobileType: MobileType,
  method: string,
  data: object = {},
  answer?: Callback,
  args: unknown[] = Object.values(data),
) {
  if (Number(mobileType) === ANDROID) {
    const host = window.vUdevEdizoz
    if (!host?.[method]) return
    const value = host[method](...args)
    return answer?.(value)
  }
  withIosBridge((bridge) => {
    bridge.registerHandler(method, (received, respond) => respond(received))
    bridge.callHandler(method, data, answer)
  })
}

export const BRIDGE_COMES_MS = 3000
let bridgeAsked = 0

/** Whether the maker's host app shows this app. On iOS also true for the first 3 seconds: its bridge loads late. */
export function hasHostApp(mobileType: MobileType) {
  if (Number(mobileType) === ANDROID) return !!window.vUdevEdizoz
  if (window.WebViewJavascriptBridge) return true
  if (!bridgeAsked) withIosBridge(() => {})
  bridgeAsked ||= Date.now()
  return Date.now() - bridgeAsked < BRIDGE_COMES_MS
}

export interface GoodsShare {
  shareText?: string
  imageUrl?: string
  shareTitle?: string
  webUrl?: string
  base64Image?: string
  type?: number | string
  postersStr?: string
  fileUrl?: string
}

export interface ShareConfig {
  shareTitle?: string
  shareText?: string
  imageUrl?: string
  webUrl?: string
  fileUrl?: string
  /** 0: web page to a chat, 1: picture to a chat, 2: save poster, 3: web page to timeline, 4: picture to timeline. */
  type?: number
  /** The poster as a Base64 `data:` address. */
  shareImg64?: string
}

type Id = number | string

export const hostApp = {
  closeWebView: (os: MobileType) => call(os, 'closeWebView'),
  shareGoods(os: MobileType, share: GoodsShare) {
    const {
      shareText = '',
      imageUrl = '',
      shareTitle = '',
      webUrl = '',
      base64Image = '',
      type = '',
      postersStr = '',
    } = share
    call(os, 'shareGoods', { shareText, imageUrl, shareTitle, webUrl, base64Image, type, postersStr })
  },
  shareVote(
    os: MobileType,
    { shareTitle = '', shareText = '', imageUrl = '', webUrl = '', fileUrl = '', type }: ShareConfig,
  ) {
    const texts = { shareTitle, shareText, imageUrl, webUrl, fileUrl }
    call(os, 'shareVote', { ...texts, type: type ?? '' }, undefined, [type ?? '', ...Object.values(texts)])
  },
  getSecretKey: (os: MobileType) => call(os, 'getSecretKey'),
  isLogin: (os: MobileType, answer: Callback) => call(os, 'isLogin', {}, answer),
  loginOut: (os: MobileType, answer: Callback) => call(os, 'loginPage', {}, answer),
  reloadPage: (os: MobileType) => call(os, 'reloadPage'),
  goLcgPay: (os: MobileType, url: string, answer: Callback) => call(os, 'goLcgPay', { url }, answer),
  JumpToNative: (os: MobileType, type: number, answer: Callback) => call(os, 'JumpToNative', { type }, answer),
  JumpToSchool: (os: MobileType, number: Id, answer: Callback) => call(os, 'JumpToSchool', { number }, answer),
  callPhone: (os: MobileType, phone: string, answer: Callback) =>
    call(os, 'phone', { phone: firstNumber(phone) }, answer),
  goAppLogin: (os: MobileType) => call(os, 'goAppLogin'),
  goGoodsDetail: (os: MobileType, productId: Id) => call(os, 'goGoodsDetail', { productId }),
  addCart: (os: MobileType, productId: Id) => call(os, 'addCart', { productId }),
  goActivityGoods: (os: MobileType, activity: object) =>
    call(os, 'goActivityGoods', activity, undefined, [JSON.stringify(activity)]),
  goOrderDetail: (os: MobileType, orderSn: Id) => call(os, 'goOrderDetail', { orderSn }),
  goConfirmOrder: (os: MobileType, orderInfo: object) =>
    call(os, 'goConfirmOrder', { orderInfo }, undefined, [JSON.stringify(orderInfo)]),
  goMessageNotice: (os: MobileType, tplType: string) => call(os, 'goMessageNotice', { tplType }),
  goMessageReceiveSet: (os: MobileType) => call(os, 'goMessageReceiveSet'),
  goShare: (os: MobileType, shareInfo: object) =>
    call(os, 'goShare', { shareInfo }, undefined, [JSON.stringify(shareInfo)]),
  goChangeTab: (os: MobileType, type: Id) => call(os, 'goChangeTab', { type }),
  goShopHome: (os: MobileType, vid: Id) => call(os, 'goShopHome', { vid }),
  goChatDetail: (os: MobileType, url: string) => call(os, 'goChatDetail', { url }),
  goSellerOrderDetail: (os: MobileType, orderSn: Id) => call(os, 'goSellerOrderDetail', { orderSn }),
}

/** Returns the bridge to the partner app. Other apps also have a `JSBridge`, but without `ready()`. */
export const containerBridge = () => (typeof window.JSBridge?.ready === 'function' ? window.JSBridge : undefined)

export const isInContainer = () => !!containerBridge()

/** Runs once the bridge to the partner app is ready. Outside that app it never runs. */
export function whenContainerReady(run: (bridge: ContainerBridge) => void) {
  const bridge = containerBridge()
  bridge?.ready(() => run(bridge))
}

/** Stores the login in the partner app's container, which passes it to all its pages and to the next start. */
export function keepInContainer(access_token: string, refresh_token: string) {
  const login = { USER_ACCESS_TOKEN: access_token, USER_REFRESH_TOKEN: refresh_token, isMemberType: 'member' }
  for (const [key, data] of Object.entries(login))
    containerBridge()?.setLocalGlobalData({ key, data, scope: [location.host, ...appSettings.webHosts] })
}

interface BankApp {
  /** Data that the bank's app passes when it opens this app: the login code `ccbParamSJ` and more. */
  ccbInfo(): { ccbParamSJ: string } | undefined
}

export const bankApp = service<BankApp>('bankApp', { ccbInfo: () => undefined })

/** Calls the bank's app. It responds by calling the global function `answerMethod`. */
export function callBankApp(action: 'getUA' | 'closePage' | 'setCache', params: object, answerMethod: string) {
  if (!window.CCBBridge) throw new Error('no bank bridge')
  window.CCBBridge.requestNative(JSON.stringify({ action, params }), answerMethod)
}

/** Opens the payment of the bank's app: by a special address on iOS, by a function on Android. */
export function openBankPayment(payData: string, isIos: boolean) {
  if (isIos) return location.assign(`mbspay://direct?${payData}`)
  if (!window.mbspay) throw new Error('no bank payment entry')
  window.mbspay.directpay(payData)
}
