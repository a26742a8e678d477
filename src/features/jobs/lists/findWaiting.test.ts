/*
 * Checks which job `findWaiting` picks and at which millisecond, with fake timers and a mocked
 * request for applicants. A case lists a status and a response delay per job, and the mock finds
 * them by job id, which is the job's index here. The clock stops just before the expected time and
 * then steps onto it, so a choice made too early fails as well as a late or wrong one.
 */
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
    'the first job with a waiting applicant, though a later job’s response came sooner',
    [
      [2, 10],
      [1, 3000],
      [1, 10],
    ],
    1,
    3000,
  ],
  [
    'a job with a waiting applicant before the responses for later jobs have arrived',
    [
      [2, 10],
      [1, 20],
      [1, NEVER],
    ],
    1,
    20,
  ],
  [
    'a later job with a waiting applicant if the first has no response after 5 seconds',
    [
      [1, NEVER],
      [1, 10],
    ],
    1,
    5000,
  ],
  [
    'the only job with a waiting applicant, although its response is late',
    [
      [1, NEVER],
      [2, 10],
      [1, 8000],
    ],
    2,
    8000,
  ],
  [
    'a job whose request failed if no waiting applicant is found within 15 seconds',
    [
      [2, 10],
      [undefined, 10],
      [2, NEVER],
    ],
    1,
    15_000,
  ],
  [
    'the first job if no job has a waiting applicant',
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
    // For `NEVER` no timer is set and `resolve` is not called, so the request stays pending.
    // `setTimeout` itself cannot wait for an infinite delay.
    await new Promise((resolve) => ms === NEVER || setTimeout(resolve, ms))
    if (!status) throw new TransportFailure('lost')
    return { state: 200, data: { list: [{ status }] } } as never
  })
  const done = vi.fn()
  void findWaiting(
    new Page('/wc/mine/jobs', {}),
    jobs.map((_, at) => at),
  ).then(done)
  // For the case with 5000 ms this runs the clock to 4999, where nothing may be chosen yet.
  await vi.advanceTimersByTimeAsync(atMs - 1)
  expect(done).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(done).toHaveBeenCalledWith(opened)
})
