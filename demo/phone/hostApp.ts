import { ask, show } from './parts/screen'
import { callHook, knob } from './parts/shell'

/** Simulates the maker's host app: signs in the demonstration member on request, and shows every other call. */
const system = knob('host')

/** Android receives a call's values without names. These are the names, by method. */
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

// The page of the seller's chats waits for a login from the host app.
if (system && location.pathname === '/seller_im/list' && !localStorage.getItem('STORE_ACCESS_TOKEN'))
  addEventListener('load', () => void handOverLogin({ isShop: 1 }))

// The host app writes these storage entries. They are removed when the knob is off.
const mobileType = system === 'android' ? 2 : 1
const left = {
  saveAppInfo: { fromQelApp: 1, mobileType },
  PAGE_SOURCE: { platform: 'dravix', mobileType },
  demoHost: 1,
}
if (system) Object.entries(left).forEach(([key, value]) => localStorage.setItem(key, JSON.stringify(value)))
else if (localStorage.getItem('demoHost')) Object.keys(left).forEach((key) => localStorage.removeItem(key))
