/*
 * Runs `useAdLottery` on a test page with a mocked backend and fake timers. Each mocked call
 * answers after a set delay, so the tests can place a page close or a clock tick between a request
 * and its response.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as calls from '@/api/promotion/front/adLottery'
import { onPage } from '@/platform/page/testing'
import { useAdLottery } from './useAdLottery'

vi.mock('@/api/promotion/front/adLottery')
const api = vi.mocked(calls)
const after = <Data>(ms: number, data: Data) =>
  new Promise<{ code: number; data: Data }>((done) => setTimeout(done, ms, { code: 200, data }))
const open = () => onPage(() => useAdLottery({ onLoad() {}, onJoined() {}, pauseMs: 0 }))
/**
 * The period has begun but not ended, so a record with status 1 is outdated as soon as it arrives.
 */
const record = (frontStatus: number) =>
  ({ frontStatus, startTime: '2020-01-01 00:00:00', endTime: '2099-01-01 00:00:00' }) as calls.AdDetail

beforeEach(() => {
  vi.useFakeTimers()
  // Also removes answers and call counts left by the previous test.
  vi.resetAllMocks()
  api.adLotteryBrowseStart.mockImplementation(() => after(500, { sessionToken: 'late' }))
  for (const call of [api.adLotteryBrowseEnd, api.adLotteryBrowseHeartbeat])
    call.mockImplementation(() => after(0, null))
})
afterEach(() => vi.useRealTimers())

test('a browse session that starts after the page has closed is ended and sends no heartbeat', async () => {
  api.adLotteryDetail.mockImplementation(() => after(0, record(2)))
  const { close } = await open()
  // At 200 ms the ad has loaded, but the session's start, which takes 500 ms, is still pending.
  await vi.advanceTimersByTimeAsync(200)
  close()
  await vi.advanceTimersByTimeAsync(90_000)
  // Closing ends the session without a token, as none has arrived. The late token then needs an
  // end call of its own.
  expect(api.adLotteryBrowseEnd.mock.calls.flat()).toEqual([{ sessionToken: '' }, { sessionToken: 'late' }])
  expect(api.adLotteryBrowseHeartbeat).not.toHaveBeenCalled()
})

test('an ad reloads after its start until the backend calls it started; a slow reload is not cancelled', async () => {
  api.adLotteryDetail.mockImplementation(() => after(3500, record(2)))
  // The first two loads answer with status 1. Later ones use the slow answer above.
  for (let early = 0; early < 2; early++) api.adLotteryDetail.mockImplementationOnce(() => after(0, record(1)))
  const { result } = await open()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(result.detail.data?.frontStatus).toBe(2)
  // The slow answer takes longer than several ticks. A fourth call would mean that a tick had
  // started another load.
  expect(api.adLotteryDetail).toHaveBeenCalledTimes(3)
})
