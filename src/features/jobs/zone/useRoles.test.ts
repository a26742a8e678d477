import { expect, test, vi } from 'vitest'
import { roles } from '@/api/workcore/wc'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { session } from '@/store'
import { useRoles } from './useRoles'

vi.mock(import('@/api/workcore/wc'), async (original) => ({ ...(await original()), roles: vi.fn() }))

test.each([
  ['keeps the member’s roles if the backend is busy', { state: 500, msg: '系统繁忙' }, ['员工']],
  ['keeps the member’s roles if a gateway sends its error page', {}, ['员工']],
  ['empties the list if the backend refuses', { state: 255 }, []],
])('a reload %s', async (_, answer, names) => {
  session.begin({ access_token: 'a', refresh_token: 'r', memberId: 7 })
  vi.mocked(roles).mockResolvedValue({ state: 200, data: [{ roleType: 1, roleName: '员工', verified: true }] })
  const { load, verified } = onPage(useRoles, router.relaunch('/wc/roles/index')!).result
  await load.reload()
  vi.mocked(roles).mockResolvedValue(answer as never)
  await load.reload()
  expect(verified.value.map(({ roleName }) => roleName)).toEqual(names)
})
