import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import type { HostRecord } from '@/store/stored'
import appEvent from './app-event'
import { askLogin } from './loginGate'

const android = vi.fn()
const ios = vi.fn()
const answer = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  storage.clear()
  window.vUdevEdizoz = new Proxy(
    {},
    {
      get:
        (_, method) =>
        (...args: unknown[]) =>
          android(method, ...args),
    },
  )
})
afterEach(() => {
  delete window.WebViewJavascriptBridge
  delete window.WVJBCallbacks
})

// Blocks the frame by which the app asks the iOS host to install its bridge.
vi.spyOn(document.documentElement, 'append').mockImplementation(() => {})

const bridge = {
  registerHandler: () => {},
  callHandler: (name: string, data: object, respond?: (value: unknown) => void) => {
    ios(name, data)
    respond?.('yes')
  },
}

test.each<[name: string, ask: () => void, android: unknown[], ios: object]>([
  ['callPhone', () => appEvent.callPhone('110/120', answer), ['phone', '110'], { phone: '110' }],
  ['loginOut', () => appEvent.loginOut(answer), ['loginPage'], {}],
  ['JumpToNative', () => appEvent.JumpToNative(3), ['JumpToNative', 3], { type: 3 }],
  [
    'shareVote',
    () => appEvent.shareVote({ type: 4, shareTitle: 't', imageUrl: 'i' }),
    ['shareVote', 4, 't', '', 'i', '', ''],
    { shareTitle: 't', shareText: '', imageUrl: 'i', webUrl: '', fileUrl: '', type: 4 },
  ],
  [
    'shareGoods',
    () => appEvent.shareGoods({ shareText: 's', type: 1 }),
    ['shareGoods', 's', '', '', '', '', 1, ''],
    { shareText: 's', imageUrl: '', shareTitle: '', webUrl: '', base64Image: '', type: 1, postersStr: '' },
  ],
])('the host app receives the call on Android and iOS: %s', (_, ask, androidCall, iosData) => {
  storage.set('PAGE_SOURCE', { platform: 'dravix', mobileType: '2' })
  ask()
  expect(android).toHaveBeenCalledExactlyOnceWith(...androidCall)
  storage.set('PAGE_SOURCE', { platform: 'dravix', mobileType: '3' })
  window.WebViewJavascriptBridge = bridge
  ask()
  expect(ios).toHaveBeenCalledExactlyOnceWith(androidCall[0], iosData)
})

test.each<[name: string, ask: (host: HostRecord) => void, android: unknown[], ios: object]>([
  [
    'goConfirmOrder',
    (host) => appEvent.goConfirmOrder(host, { a: 1 }),
    ['goConfirmOrder', '{"a":1}'],
    { orderInfo: { a: 1 } },
  ],
  ['goActivityGoods', (host) => appEvent.goActivityGoods(host, { a: 1 }), ['goActivityGoods', '{"a":1}'], { a: 1 }],
  ['goShopHome', (host) => appEvent.goShopHome(host, 8), ['goShopHome', 8], { vid: 8 }],
])('the host app that opened the page receives the call on Android and iOS: %s', (_, ask, androidCall, iosData) => {
  ask({ mobileType: 2 })
  expect(android).toHaveBeenCalledExactlyOnceWith(...androidCall)
  window.WebViewJavascriptBridge = bridge
  ask({ mobileType: 3 })
  expect(ios).toHaveBeenCalledExactlyOnceWith(androidCall[0], iosData)
})

test('in a plain browser, calls to the host app only report whether a member is signed in', () => {
  appEvent.isLogin(answer)
  storage.set('USER_ACCESS_TOKEN', 't')
  appEvent.JumpToSchool(1, answer)
  appEvent.closeWebView()
  appEvent.getSecretKey()
  expect(answer.mock.calls).toEqual([[false], [true]])
  expect(android).not.toHaveBeenCalled()
})

test('calls made before the iOS bridge is ready run in order once it is, and return its responses', () => {
  storage.set('PAGE_SOURCE', { platform: 'dravix' })
  appEvent.isLogin(answer)
  appEvent.closeWebView()
  expect(ios).not.toHaveBeenCalled()
  window.WVJBCallbacks!.forEach((run) => run(bridge))
  expect(ios.mock.calls.map(([name]) => name)).toEqual(['isLogin', 'closeWebView'])
  expect(answer).toHaveBeenCalledExactlyOnceWith('yes')
})

test.each([
  ['the host app if its bridge appears', true, '/pages/index/index'],
  ['this app if no bridge appears', false, '/user_middle/public/loginMobile'],
])('soon after the start, a login opens in %s', async (_, comes, path) => {
  vi.useFakeTimers()
  storage.set('PAGE_SOURCE', { platform: 'dravix', mobileType: '3' })
  router.relaunch('/pages/index/index')
  askLogin({ prompt: false })
  if (comes) window.WebViewJavascriptBridge = bridge
  await vi.advanceTimersByTimeAsync(3000)
  vi.useRealTimers()
  expect(router.pages.map((page) => page.path)).toEqual([path])
})

// Fake timers: importing the modules again may take longer than the app waits for the bridge.
test('a plain browser opened by a host app’s link is recognised before the first tap', async () => {
  vi.resetModules()
  vi.useFakeTimers()
  const { default: fresh, rememberHost } = await import('./app-event')
  rememberHost({ platform: 'dravix' })
  vi.advanceTimersByTime(4000)
  expect(fresh.isInHostApp()).toBe(false)
  vi.useRealTimers()
})
