/*
 * Checks that `usePaidJob` still notices a payment when responses are slower than its polling.
 */
import { expect, test, vi } from 'vitest'
import { jobDetail } from '@/api/workcore/wc'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { usePaidJob } from './usePaidJob'

vi.mock(import('@/api/workcore/wc'), async (original) => ({ ...(await original()), jobDetail: vi.fn() }))

test('a late payment is noticed even if each response takes longer than the polling interval', async () => {
  vi.useFakeTimers()
  let paymentStatus = 0
  vi.mocked(jobDetail).mockImplementation(async () => {
    // Built before the delay, so a response reports the status from when it was requested.
    const data = { job: { paymentStatus } }
    await new Promise((arrived) => setTimeout(arrived, 8000))
    return { state: 200, data }
  })
  const { result } = onPage(() => usePaidJob('7'), router.relaunch('/wc/pay/fail')!)
  await vi.advanceTimersByTimeAsync(8000)
  paymentStatus = 1
  // The poll at 10 seconds sees the payment, and its response arrives at 18.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(result.job.value).toBeTruthy()
})
