/*
 * Tests how `useRoles` treats answers that bring no roles. Some failures must leave the known
 * roles alone, whereas a refusal empties the list. A demand for a login ends the session, but not
 * again right after a new login. The tests change what the mocked `roles` returns and load again.
 */
import { expect, test, vi } from 'vitest'
import { roles } from '@/api/workcore/wc'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { session } from '@/store/session'
import { onLoginExpired } from '@/utils/request'
import { useRoles } from './useRoles'

// Replaces only `roles` and keeps the module's other exports.
vi.mock(import('@/api/workcore/wc'), async (original) => ({ ...(await original()), roles: vi.fn() }))

test.each([
  ['keeps the member’s roles if the backend is busy', { state: 500, msg: '系统繁忙' }, ['员工']],
  ['keeps the member’s roles if a gateway sends its error page', {}, ['员工']],
  ['empties the list if the backend refuses', { state: 255 }, []],
])('a reload %s', async (_, answer, names) => {
  session.begin({ access_token: 'a', refresh_token: 'r', memberId: 7 })
  // The first load succeeds, so that there is a role to keep or to lose.
  vi.mocked(roles).mockResolvedValue({ state: 200, data: [{ roleType: 1, roleName: '员工', verified: true }] })
  const { load, verified } = onPage(useRoles, router.relaunch('/wc/roles/index')!).result
  await load.reload()
  vi.mocked(roles).mockResolvedValue(answer as never)
  await load.reload()
  expect(verified.value.map(({ roleName }) => roleName)).toEqual(names)
})

test('a member whose new login is refused by the jobs zone, too, stays signed in and is not asked again', async () => {
  // Each login gets a different token, so the second one is a new login.
  const logIn = () => session.begin({ access_token: `t${Math.random()}`, refresh_token: 'r', memberId: 8 })
  // Counts the calls and really ends the session, which the test checks, too.
  const expire = vi.fn(() => session.expire())
  onLoginExpired(expire)
  vi.mocked(roles).mockResolvedValue({ state: 401, msg: '未授权', data: [] })
  logIn()
  const { result, page, close } = onPage(useRoles, router.relaunch('/wc/roles/index')!)
  await vi.waitFor(() => expect(session.isSignedIn).toBe(false))
  logIn()
  // Makes the page load again, now with the new login, which is refused as well.
  page.renew()
  await vi.waitFor(() => expect(result.load.data).toEqual([]))
  // Two refusals, but only the first one ended a session.
  expect([expire.mock.calls.length, session.isSignedIn]).toEqual([1, true])

  // Later the login works for a while, and then expires.
  vi.mocked(roles).mockResolvedValueOnce({ state: 200, data: [] })
  await result.load.reload()
  // The successful answer was for one call, so this one gets the 401 again. As the load before it
  // was accepted, the login now counts as expired.
  await result.load.reload()
  expect([expire.mock.calls.length, session.isSignedIn]).toEqual([2, false])
  close()
})
