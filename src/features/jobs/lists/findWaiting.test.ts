import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { employerApplications } from '@/api/workcore/wc'
import { TransportFailure } from '@/platform/http'
import { Page } from '@/platform/page/page'
import { findWaiting } from './findWaiting'

vi.mock(import('@/api/workcore/wc'), async (original) => ({ ...(await original()), employerApplications: vi.fn() }))
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const NEVER = Infinity

/** Per job: the status of its only applicant (undefined: the request fails), and when the response arrives. */
test.each<[string, [status: number | undefined, ms: number][], opened: number, atMs: number]>([
  [
    'the first in whom somebody is interested',
    [
      [2, 10],
      [1, 3000],
      [1, 10],
    ],
    1,
    3000,
  ],
  [
    'the first that waits at once, though later ones are unknown',
    [
      [2, 10],
      [1, 20],
      [1, NEVER],
    ],
    1,
    20,
  ],
  [
    'one that is known, where the first is late',
    [
      [1, NEVER],
      [1, 10],
    ],
    1,
    5000,
  ],
  [
    'a late one, as soon as it is known',
    [
      [1, NEVER],
      [2, 10],
      [1, 8000],
    ],
    2,
    8000,
  ],
  [
    'one without an answer, where nobody is known',
    [
      [2, 10],
      [undefined, 10],
      [2, NEVER],
    ],
    1,
    15_000,
  ],
  [
    'the first where nobody waits',
    [
      [2, 10],
      [2, 10],
    ],
    0,
    10,
  ],
])('opens %s', async (_, jobs, opened, atMs) => {
  vi.mocked(employerApplications).mockImplementation(async ({ jobId }) => {
    const [status, ms] = jobs[Number(jobId)]
    await new Promise((resolve) => ms === NEVER || setTimeout(resolve, ms))
    if (!status) throw new TransportFailure('lost')
    return { state: 200, data: { list: [{ status }] } } as never
  })
  const done = vi.fn()
  void findWaiting(
    new Page('/wc/mine/jobs', {}),
    jobs.map((_, at) => at),
  ).then(done)
  await vi.advanceTimersByTimeAsync(atMs - 1)
  expect(done).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(done).toHaveBeenCalledWith(opened)
})
