/*
 * Runs the sign-in on a test page with fake timers and mocked answers, to check that its phase
 * follows the server's clock.
 */
import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { noteServerTime } from '@/platform/serverTime'
import { useSignIn } from './useSignIn'

vi.mock('@/api/promotion/front/sign', () => ({
  signActivityDetail: async () => ({
    state: 200,
    data: { startTime: '2026-03-01 08:00:00', endTime: '2026-03-31 08:00:00' },
  }),
}))
vi.mock('@/api/member/front/integralLog', () => ({
  integralLogGetMemberIntegral: async () => ({ state: 200, data: {} }),
}))

test('the sign-in opens at the right time even if the phone’s clock is slow', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-01 07:45:00') })
  // The server is 14 minutes 58 seconds ahead of the phone, so the start is two seconds away and
  // the three seconds below pass it.
  noteServerTime(new Date('2026-03-01 07:59:58').toUTCString())
  const { result, close } = onPage(useSignIn)
  await vi.advanceTimersByTimeAsync(0)
  expect(result.phase.value).toBe('before')
  await vi.advanceTimersByTimeAsync(3000)
  expect(result.phase.value).toBe('running')
  close()
  vi.useRealTimers()
})
