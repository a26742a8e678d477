/*
 * Checks where a WeChat login leads, depending on the backend's record. A new user's record must
 * store its bind key on this phone, while a member's record must go on to `completeLogin`. Further
 * tests cover the page that opens afterwards and a user who leaves before the response arrives.
 * The WeChat identity is a fixed one and `completeLogin` does nothing, so only the decisions of
 * `wechatLogin` are under test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { completeLogin } from './completeLogin'
import { isOwnBindKey, wechatLogin } from './wechat'

vi.mock('@/platform/wechat', () => ({ wechatIdentity: async () => ({ openid: 'o', userInfo: {} }) }))
vi.mock('./completeLogin', () => ({ completeLogin: vi.fn() }))

beforeEach(() => {
  storage.clear()
  router.relaunch('/pages/index/index')
  vi.stubGlobal('fetch', async () => Response.json({ state: 200, data: { access_token: 'a', refresh_token: 'r' } }))
})

// The field `redirect` is empty in three of these rows, so the key has to mark the new user. The
// numeric key 7 must match the text "7", as a key from a page's query is text.
test.each([
  ['k7', 1, 'k7'],
  [7, '', '7'],
  ['k7', 0, 'k7'],
  ['k7', false, 'k7'],
])(
  'a new user can bind a mobile number only with the key from this phone’s WeChat login: bindKey %j, redirect %j',
  async (bindKey, redirect, code) => {
    // Nothing is stored yet, and a missing key must not equal the text "undefined".
    expect(isOwnBindKey('undefined')).toBe(false)
    vi.stubGlobal('fetch', async () => Response.json({ state: 200, data: { redirect, bindKey } }))
    const { page } = onPage(() => {})
    await wechatLogin({ page, invitation: { isTuiShou: 0 } as never })
    expect([code, '8', 'undefined'].map(isOwnBindKey)).toEqual([true, false, false])
  },
)

test('a member is signed in even if the record also has empty fields of a new user', async () => {
  const member = { access_token: 'a', refresh_token: 'r', redirect: null, bindKey: 'k7' }
  vi.stubGlobal('fetch', async () => Response.json({ state: 200, data: member }))
  const { page } = onPage(() => {})
  await wechatLogin({ page, invitation: { isTuiShou: 0 } as never })
  expect(completeLogin).toHaveBeenLastCalledWith(page, expect.objectContaining(member), expect.anything())
  // The member's branch returns before the key is stored.
  expect(isOwnBindKey('k7')).toBe(false)
})

test.each([
  ['whose login had expired returns to the open form', '7', '/report/index/index'],
  ['who was a guest gets to the "我的" tab', undefined, '/pages/user/user'],
])('after a WeChat login, a member %s', async (_, owner, url) => {
  // An `owner` means that an expired login stored this page, so `returnTo` must not replace it.
  // Without one, `returnTo` wins.
  storage.set('fromurl', { url: '/report/index/index', owner })
  const { page } = onPage(() => {})
  await wechatLogin({ page, invitation: { isTuiShou: 0 } as never, returnTo: '/pages/user/user' })
  expect(storage.get('fromurl')?.url).toBe(url)
})

test('if the user goes back before a WeChat login succeeds, the open pages reload for the member', async () => {
  const reload = vi.spyOn(router.current, 'invalidate')
  const { page, close } = onPage(() => {})
  vi.stubGlobal('fetch', async () => {
    // Closing the page before the response is returned makes `page.closed` true when the login
    // goes on.
    close()
    return Response.json({ state: 200, data: { access_token: 'a', refresh_token: 'r' } })
  })
  await wechatLogin({ page, invitation: { isTuiShou: 0 } as never })
  expect(reload).toHaveBeenCalledOnce()
})
