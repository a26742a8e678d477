import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { memberGetInfo } from '@/api/member/front/member'
import { owner } from '@/platform/owner'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'
import { bus, router, tabBar } from '@/platform/page'
import { badges } from '@/platform/page/tabBar'
import { session, useStore } from '@/store'
import { renewStores } from '@/store/define'
import { loginPage } from '@/utils/login'
import { onLoginExpired } from '@/utils/request'
import { exposeToHosts, readContainerLogin } from './hosts'
import { askLoginAgain } from './login'

const update = vi.hoisted(() => ({ exists: async () => true, ready: vi.fn(), apply: vi.fn() }))
vi.mock('@/platform/miniProgram', () => ({ miniRuntime: { update } }))
vi.mock('@/platform/ui', async (original) => ({ ...(await original<object>()), modal: vi.fn() }))

beforeEach(() => vi.resetAllMocks())

test.each([
  ['confirmed', true, async () => {}, 1],
  ['refused', false, async () => {}, 0],
  ['the new version fails to load', true, () => Promise.reject(new Error('offline')), 0],
])(
  'the mini program restarts with a new version only after the user confirms: %s',
  async (_, confirmed, ready, restarts) => {
    storage.set('osAgree', 1)
    vi.mocked(modal).mockResolvedValue(confirmed)
    update.ready.mockImplementation(ready)
    exposeToHosts()
    await (window as unknown as { updataMpWeiXin(): Promise<void> }).updataMpWeiXin()
    expect([update.apply.mock.calls.length, storage.get('osAgree')]).toEqual(restarts ? [1, undefined] : [0, 1])
  },
)

const setToken = (answer: object) =>
  (window as unknown as { appToSetToken(text: string): void }).appToSetToken(JSON.stringify(answer))

test('if the host app answers without a login, a guest keeps the cart and the open pages, also after a later login', () => {
  const cart = { storeCartGroupList: [{ promotionCartGroupList: [{ cartList: [{ productId: 1, buyNum: 2 }] }] }] }
  storage.set('cart_list', cart)
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  onTestFinished(() => {
    storage.remove('cart_list')
    session.end()
    vi.unstubAllGlobals()
  })
  router.relaunch('/pages/index/index')
  router.navigate('/report/index/index')
  const { pages } = router
  exposeToHosts()
  const heard = vi.fn()
  bus.on('store_token_set_over', heard)
  setToken({})
  expect([storage.get('cart_list'), router.pages, heard.mock.calls.length]).toEqual([cart, pages, 1])
  setToken({ access_token: 'a', refresh_token: 'r', memberId: 7 })
  expect(router.pages).toEqual(pages)
})

test('if the host app answers without a login, a member is signed out and sees the home page, without a cart count', () => {
  session.begin({ access_token: 'a', refresh_token: 'r', memberId: 7 })
  tabBar.setBadge(tabBar.CART_TAB, 3)
  router.relaunch('/expackage/order/list')
  setToken({})
  expect([session.isSignedIn, owner.id, router.current.path]).toEqual([false, undefined, '/pages/index/index'])
  expect(badges[tabBar.CART_TAB]).toBe('')
})

test.each([
  ['getSecretKey', 'PAGE_SOURCE', { platform: 'dravix', mobileType: 2 }],
  ['goAppLogin', 'saveAppInfo', { fromQelApp: 1, mobileType: 2 }],
])(
  'if the backend keeps rejecting the host app’s login, %s runs again only after a tap or a minute',
  async (name, key, host) => {
    vi.useFakeTimers()
    const tap = () => dispatchEvent(new PointerEvent('pointerdown'))
    onTestFinished(() => {
      // Lets the next case ask at once.
      tap()
      storage.remove(key)
      vi.useRealTimers()
      vi.unstubAllGlobals()
    })
    storage.set(key, host)
    vi.stubGlobal('fetch', async () => Response.json({ state: 266 }))
    const login = { access_token: 'rejected', refresh_token: 'r', memberId: 7 }
    const asked = vi.fn(() => void setTimeout(setToken, 100, login))
    vi.stubGlobal('vUdevEdizoz', { [name]: asked })
    onLoginExpired(askLoginAgain)
    router.relaunch('/pages/index/index')
    async function load() {
      await memberGetInfo().catch(() => {})
      await vi.advanceTimersByTimeAsync(10_000)
      return asked.mock.calls.length
    }
    expect([await load(), await load()]).toEqual([1, 1])
    tap()
    expect([await load(), await load()]).toEqual([2, 2])
    await vi.advanceTimersByTimeAsync(60_000)
    expect(await load()).toBe(3)
  },
)

describe('inside the partner app’s container', () => {
  const QUICK_LOGIN = '/user_middle/public/quickLogin'
  const kept: Record<string, string | undefined> = {}
  const SILENT = Infinity
  let lost = 0
  const JSBridge = {
    ready: (run: () => void) => run(),
    getLocalGlobalData: ({ key, success, fail }: { key: string; success(answer: object): void; fail(): void }) =>
      kept[key] ? success({ data: kept[key] }) : fail(),
    // Only pages on the hosts of `scope` can read the value.
    setLocalGlobalData: ({ key, data, scope }: { key: string; data: string; scope: string[] }) =>
      void (kept[key] = scope.includes(location.host) ? data : undefined),
  }

  /** Simulates the backend. The digits in a token are the member's id: "of 7" belongs to member 7. */
  async function answer(url: string, { headers }: RequestInit) {
    const memberId = Number(/\d+/.exec((headers as Record<string, string>).Authorization)?.[0])
    if (!url.endsWith('getInfo')) return Response.json({ state: 200, data: 0 })
    if (lost === SILENT) return new Promise<Response>(() => {})
    if (lost-- > 0) throw new Error('lost')
    return Response.json(memberId ? { state: 200, data: { memberId } } : { state: 266 })
  }

  beforeEach(() => {
    vi.useFakeTimers()
    vi.stubGlobal('fetch', answer)
    vi.stubGlobal('JSBridge', JSBridge)
    session.end()
    renewStores()
    router.relaunch('/pages/index/index')
    useStore().setUserType('member')
    const login = { access_token: 'of 7', refresh_token: 'r', memberId: 7 }
    session.begin(login)
    useStore().login(login)
    storage.set('addressId', 5)
    lost = 0
  })
  afterEach(() => {
    vi.useRealTimers()
    vi.unstubAllGlobals()
  })

  async function start(token?: string) {
    kept.USER_ACCESS_TOKEN = token
    readContainerLogin()
    await vi.advanceTimersByTimeAsync(20_000)
    return [session.token, session.memberId, storage.get('addressId')]
  }

  test.each([undefined, 'ended'])(
    'without a valid login in the container (token: %s), the app signs out',
    async (token) => {
      expect(await start(token)).toEqual([undefined, undefined, 5])
      expect(router.pages.map(({ path }) => path)).toEqual([QUICK_LOGIN])
    },
  )

  test('an expired container login leaves a guest’s pages open, and does not end a newer login', async () => {
    session.expire()
    await start('ended')
    expect(router.pages.map(({ path }) => path)).toEqual(['/pages/index/index', QUICK_LOGIN])

    router.back()
    lost = 2
    setTimeout(() => session.begin({ access_token: 'newer of 7', refresh_token: 'r', memberId: 7 }), 3000)
    expect((await start('ended'))[0]).toBe('newer of 7')
    expect(router.current.path).toBe('/pages/index/index')
  })

  test.each([
    ['the same member keeps the stored data', 'new of 7', [7, 5]],
    ['another member does not get the stored data', 'of 8', [8, undefined]],
  ])('%s, even if the first responses are lost', async (_, token, found) => {
    lost = 2
    expect(await start(token)).toEqual([token, ...found])
  })

  test('the container’s login is used even if the backend never returns its member', async () => {
    lost = SILENT
    expect((await start('new of 7'))[0]).toBe('new of 7')
  })

  test('a seller stays on the seller’s side after a reload', async () => {
    useStore().setUserType('storeMember')
    await start('of 7')
    expect(session.side).toBe('storeMember')
  })

  test('if the container’s login arrives late, a login page that is already open closes again', async () => {
    session.expire()
    router.navigate(QUICK_LOGIN)
    await start('new of 7')
    expect(router.current.path).toBe('/pages/index/index')
  })

  test('another app’s `JSBridge` object is not mistaken for the container', async () => {
    vi.stubGlobal('JSBridge', { ready: true })
    expect(await start()).toEqual(['of 7', 7, 5])
    session.keepTokens({ access_token: 'newer of 7', refresh_token: 'r' })
    session.end()
    expect(loginPage()).toBe('/user_middle/public/loginMobile')
  })

  test('the container stores new tokens, and clears them on logout', () => {
    session.keepTokens({ access_token: 'newer of 7', refresh_token: 'r' })
    expect(kept).toMatchObject({ USER_ACCESS_TOKEN: 'newer of 7', isMemberType: 'member' })
    session.end()
    expect(kept.USER_ACCESS_TOKEN).toBe('')
  })
})
