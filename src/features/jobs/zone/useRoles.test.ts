import { expect, test, vi } from 'vitest'
import { roles } from '@/api/workcore/wc'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { session } from '@/store/session'
import { onLoginExpired } from '@/utils/request'
import { useRoles } from './useRoles'

vi.mock(import('@/api/workcore/wc'), async (original) => ({ ...(await original()), roles: vi.fn() }))

test('a member whose new login is refused by the jobs zone, too, stays signed in and is not asked again', async () => {
  const logIn = () => session.begin({ access_token: `t${Math.random()}`, refresh_token: 'r', memberId: 8 })
  const expire = vi.fn(() => session.expire())
  onLoginExpired(expire)
  vi.mocked(roles).mockResolvedValue({ state: 401, msg: '未授权', data: [] })
  logIn()
  const { result, page, close } = onPage(useRoles, router.relaunch('/wc/roles/index')!)
  await vi.waitFor(() => expect(session.isSignedIn).toBe(false))
  logIn()
  page.renew()
  await vi.waitFor(() => expect(result.load.data).toEqual([]))
  expect([expire.mock.calls.length, session.isSignedIn]).toEqual([1, true])

  // Later the login works for a while, and then expires.
  vi.mocked(roles).mockResolvedValueOnce({ state: 200, data: [] })
  await result.load.reload()
  await result.load.reload()
  expect([expire.mock.calls.length, session.isSignedIn]).toEqual([2, false])
  close()
})
