import { ask, show } from './parts/screen'
import { callHook, knob } from './parts/shell'

/** The maker's host app. It signs the demonstration member in when asked, and shows every other call that it gets. */
const system = knob('host')

/** Android gets a call's values one by one; these are their names. */
const NAMES: Record<string, string[]> = {
  shareVote: ['type', 'shareTitle', 'shareText', 'imageUrl', 'webUrl', 'fileUrl'],
  shareGoods: ['shareText', 'imageUrl', 'shareTitle', 'webUrl', 'base64Image', 'type', 'postersStr'],
}

async function handOverLogin(more = {}) {
  if ((await ask('宿主 App', '演示登录，使用演示会员的身份', '允许')) !== '允许') return
  const { data } = await (await callHook('host-login', {})).json()
  ;(window as { appToSetToken?: (text: string) => void }).appToSetToken?.(JSON.stringify({ ...data, ...more }))
}

function answer(method: string, handed: object) {
  if (method === 'isLogin') return !!localStorage.getItem('USER_ACCESS_TOKEN')
  if (method === 'getSecretKey' || method === 'goAppLogin') void handOverLogin()
  else void show('宿主 App', { call: method, ...handed })
}

const androidCall = (method: string, values: unknown[]) =>
  answer(method, Object.fromEntries(values.map((value, at) => [NAMES[method]?.[at] ?? `#${at + 1}`, value])))

if (system === 'android') {
  const calls = {
    get:
      (_: object, method: string) =>
      (...values: unknown[]) =>
        androidCall(method, values),
  }
  Object.assign(window, { vUdevEdizoz: new Proxy({}, calls) })
} else if (system) {
  const callHandler = (method: string, handed: object, respond?: (value: unknown) => void) => {
    const value = answer(method, handed)
    respond?.(value)
  }
  Object.assign(window, { WebViewJavascriptBridge: { registerHandler() {}, callHandler } })
}

// The shop's desk waits for the seller's login.
if (system && location.pathname === '/seller_im/list' && !localStorage.getItem('STORE_ACCESS_TOKEN'))
  addEventListener('load', () => void handOverLogin({ isShop: 1 }))

// What the host leaves in the storage of its web view. It goes again with the knob.
const mobileType = system === 'android' ? 2 : 1
const left = {
  saveAppInfo: { fromQelApp: 1, mobileType },
  PAGE_SOURCE: { platform: 'dravix', mobileType },
  demoHost: 1,
}
if (system) Object.entries(left).forEach(([key, value]) => localStorage.setItem(key, JSON.stringify(value)))
else if (localStorage.getItem('demoHost')) Object.keys(left).forEach((key) => localStorage.removeItem(key))
