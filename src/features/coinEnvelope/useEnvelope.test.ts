/*
 * Runs the envelope on a test page with fake timers and mocked requests, so that the opening
 * delay, the claim and the countdown can be stepped through exactly. Each test begins with empty
 * storage and member 1 signed in. The events `show` and `hide` stand for returning to and leaving
 * the page, and the stored day carries state from one visit to the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { platformCoinPopup, platformCoinReceive } from '@/api/promotion/front/platformCoin'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { useEnvelope } from './useEnvelope'

vi.mock('@/api/promotion/front/platformCoin')
vi.mock('@/platform/ui')

const HOME = '/pages/index/index'
/**
 * The async version also runs promise callbacks, so a mocked answer is handled before the timer
 * that it starts is due.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const visit = () => onPage(() => useEnvelope('wx1', () => {}))

function signIn(memberId: number) {
  storage.set('USER_ACCESS_TOKEN', `t${memberId}`)
  storage.set('USER_INFO', { memberId })
}

beforeEach(() => {
  // Half past midnight, local time, on 5 March, as months count from 0. In a zone such as UTC+8
  // the UTC date is still 4 March, so a stored UTC day would fail the first test.
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 0, 30) })
  // The reset also removes the mocked answers, which is why they are set again below.
  vi.resetAllMocks()
  storage.clear()
  router.relaunch(HOME)
  signIn(1)
  vi.mocked(platformCoinPopup).mockResolvedValue({ state: 200, data: { enable: 1, activityId: 4, fairId: 2 } })
  vi.mocked(platformCoinReceive).mockResolvedValue({ state: 200, data: { amount: 3 } })
})
afterEach(() => vi.useRealTimers())

test('after closing, the envelope stays a button for that member until the next day', async () => {
  const first = visit()
  await pass(500)
  first.result.close()
  // The key joins member 1, fair 2 and activity 4.
  expect(storage.get('platformCoinPopupClosed_1_2_4')).toBe('2026-03-05')

  const { page, result } = visit()
  await pass(500)
  expect(result.packet).toMatchObject({ show: false, iconVisible: true })
  signIn(2)
  page.fire('show')
  await pass(500)
  expect(result.packet).toMatchObject({ show: true, iconVisible: false })

  signIn(1)
  vi.setSystemTime(new Date(2026, 2, 6))
  const nextDay = visit()
  await pass(500)
  expect(nextDay.result.packet.show).toBe(true)
})

test('guests send no request; if the page is hidden before the envelope opens, it opens on return', async () => {
  storage.clear()
  const { page, result } = visit()
  expect(platformCoinPopup).not.toHaveBeenCalled()
  signIn(1)
  page.fire('show')
  await pass(300)
  page.fire('hide')
  await pass(1000)
  expect(result.packet.show).toBe(false)
  // The return loads the activity again and starts the full 500 ms anew.
  page.fire('show')
  await pass(500)
  expect(result.packet.show).toBe(true)
})

test.each([
  ['never', '/coin/myCoin'],
  ['before the response', HOME],
  ['during the countdown', HOME],
])('after a claim (page hidden: %s), the app shows %s', async (hidden, path) => {
  const { page, result } = visit()
  await pass(500)
  void result.claim()
  void result.claim()
  if (hidden === 'before the response') page.fire('hide')
  // If the page is never hidden, this second takes the countdown from 2 to 1, and the next one
  // opens the coin page.
  await pass(1000)
  if (hidden === 'during the countdown') page.fire('hide')
  page.fire('show')
  await pass(1000)
  expect(platformCoinReceive).toHaveBeenCalledOnce()
  expect(result.packet).toMatchObject({ step: 2, amountText: '3.00', show: path === HOME })
  expect(router.current.path).toBe(path)
})

test('after a refused claim, the envelope can still be claimed on that day', async () => {
  vi.mocked(platformCoinReceive).mockResolvedValue({ state: 255, msg: '', data: {} })
  const { result } = visit()
  await pass(500)
  await result.claim()
  expect(toast).toHaveBeenCalledWith('领取失败，请重试', expect.anything())
  expect(result.packet).toMatchObject({ step: 1, show: true })
  expect(storage.get('platformCoinPopupClosed_1_2_4')).toBeFalsy()
})
