import { givenAddress, router, type Query } from '@/platform/page'

const HOME = '/pages/index/index'

/** Message that a web page sends to the app. */
export interface WebMessage {
  code?: number | string | null
  /** The app page to open next. */
  toUrl?: string
}

/** Opens the app page that a web page names, or the home page. Ignores messages without a `code`. */
export function jBack([message]: WebMessage[]) {
  if (message && (message.code === undefined || message.code === null)) return
  if (!message?.toUrl || !router.relaunch(givenAddress(message.toUrl))) router.relaunch(HOME)
}

/** Restarts the app at this address. In a web view of the app, this restarts the surrounding app. */
export function relaunchApp(address: string) {
  if (window.parent === window) router.relaunch(givenAddress(address))
  else window.parent.postMessage([{ code: 200, toUrl: address }] satisfies WebMessage[], location.origin)
}

/** Passes a bank's result on to the app. `orderSn` may contain several numbers; the first one is used. */
export function returnedFromBank(path: string, { orderSn = '', INFO = '', BODY = '', SIGN = '' }: Query) {
  if (!BODY) return
  relaunchApp(`${path}?udateStatus=1&orderSn=${orderSn.split(',')[0]}&INFO=${INFO}&BODY=${BODY}&SIGN=${SIGN}`)
}
