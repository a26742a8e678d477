import { givenAddress, router, type Query } from '@/platform/page'

const HOME = '/pages/index/index'

/** What a page in a web view tells the app. */
export interface WebMessage {
  code?: number | string | null
  /** A page of the app to go on with. */
  toUrl?: string
}

/** Goes where the web page sends the app; without any message, home. */
export function jBack([message]: WebMessage[]) {
  if (message && (message.code === undefined || message.code === null)) return
  if (!message?.toUrl || !router.relaunch(givenAddress(message.toUrl))) router.relaunch(HOME)
}

/** The app's web build in a web view of the app: restarts the app around it at one of its pages. */
export function relaunchApp(address: string) {
  if (window.parent === window) router.relaunch(givenAddress(address))
  else window.parent.postMessage([{ code: 200, toUrl: address }] satisfies WebMessage[], location.origin)
}

/** The bank comes back with its result in the query; an order number may stand for several, joined by ",". */
export function returnedFromBank(path: string, { orderSn = '', INFO = '', BODY = '', SIGN = '' }: Query) {
  if (!BODY) return
  relaunchApp(`${path}?udateStatus=1&orderSn=${orderSn.split(',')[0]}&INFO=${INFO}&BODY=${BODY}&SIGN=${SIGN}`)
}
