/*
 * Checks the texts and deadlines of the order countdown against a fake clock. `follow` starts a
 * countdown on a test page, moves the clock second by second and records the text, the reloads and
 * whether payment is over. The cases cover orders that count down, those that only reload, and
 * those that do neither.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { BuyerOrder } from '@/api/business/front/orderInfo'
import { onPage } from '@/platform/page/testing'
import { formatDuring, strtotime, useOrderCountdown } from './countdown'
import { orderOf } from './testing'

// Each test starts on 1 May 2026 at 12:00 local time (months count from 0), and the deadlines
// below are chosen around that moment.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 4, 1, 12, 0, 0) }))
afterEach(() => void vi.useRealTimers())

// Minutes are padded to two digits, hours and seconds are not. Parts of a second are cut off:
// 119.6 gives 59 seconds, not 2 minutes. The last case is 86400 + 3600 + 60 + 1.
test.each([
  [59, '59秒'],
  [61, '01 分钟 1秒'],
  [119.6, '01 分钟 59秒'],
  [3661, '1 小时 01 分钟 1秒'],
  [90061, '1 天 1 小时 01 分钟 1秒'],
])('%s seconds are shown as "%s"', (seconds, text) => expect(formatDuring(seconds * 1000)).toBe(text))

test('a date is read to the minute, and an unreadable date becomes the current time', () => {
  expect(strtotime('2026-05-01', '10:30:45')).toBe(new Date(2026, 4, 1, 10, 30).getTime())
  expect(strtotime('2026-05-01')).toBe(new Date(2026, 4, 1).getTime())
  // The two times can be equal only because the clock stands still.
  expect(strtotime('soon')).toBe(Date.now())
})

const ladder = { orderSubState: 101, advanceDeposit: 5, needAdvanceDeposit: 5, remainEndTime: 900 }

/** Returns the countdown after each of the next seconds, and how often the order was reloaded. */
function follow(order: Partial<BuyerOrder>, ticks: number) {
  const reload = vi.fn()
  const { result: countdown, close } = onPage(() => useOrderCountdown(reload))
  countdown.start(orderOf(order))
  // The text is read after each step, so the first entry is what the buyer sees after one second.
  const shown = Array.from({ length: ticks }, () => {
    vi.advanceTimersByTime(1000)
    return countdown.stateTime.value
  })
  close()
  return { shown, reloads: reload.mock.calls.length, isPayOver: countdown.isPayOver.value }
}

test('when the time of a seckill order is over, the order reloads once', () => {
  // The first second still shows the full 3. The three further seconds after the end prove that
  // the reload is not repeated.
  expect(follow({ orderType: 104, remainTime: 3 }, 6)).toMatchObject({
    shown: ['3秒', '2秒', '1秒', '', '', ''],
    reloads: 1,
  })
})

test('the deposit of a ladder group cannot be paid after its time is over', () => {
  const order = { orderType: 105, orderSubState: 101, ladderGroupDetailInfo: ladder }
  // Unlike a seckill order, the ladder group does not reload. It only sets `isPayOver`, even if it
  // starts with no time left.
  expect(follow({ ...order, remainTime: 1 }, 3)).toEqual({ shown: ['1秒', '', ''], reloads: 0, isPayOver: true })
  expect(follow({ ...order, remainTime: 0 }, 1).isPayOver).toBe(true)
})

// Starts the same countdown twice, which `follow` cannot do. The second start, at the balance
// stage, must clear the `isPayOver` left by the first.
test('a deposit that was paid in the last moment lets the buyer pay the balance', () => {
  const { result: countdown } = onPage(() => useOrderCountdown(vi.fn()))
  const order = { orderType: 105, orderSubState: 101, ladderGroupDetailInfo: ladder }
  countdown.start(orderOf({ ...order, remainTime: 0 }))
  const balance = { ...ladder, orderSubState: 102 }
  countdown.start(orderOf({ ...order, orderSubState: 102, ladderGroupDetailInfo: balance }))
  expect(countdown.isPayOver.value).toBe(false)
})

// One second has passed when the text is read. The ordinary order is created at 10:30, as seconds
// are dropped, so it ends at 10:30 the next day: 22:29:59 after 12:00:01. The pin group ends 1800
// seconds after 11:50, at 12:20, which leaves 19:59. For the ladder group, a `depositRemainTime`
// of 30 is expected to show as 90 seconds.
test.each<[string, Partial<BuyerOrder>, string]>([
  ['an ordinary order has one day to be paid', { createTime: '2026-05-01 10:30:45' }, '22 小时 29 分钟 59秒'],
  [
    'a pin group (拼团) has its own time to be paid',
    { orderType: 102, createTime: '2026-05-01 11:50:00', remainTime: 1800 },
    '19 分钟 59秒',
  ],
  ['a deadline that has long passed shows and reloads nothing', { createTime: '2026-04-01 10:30:45' }, ''],
  [
    'a ladder group waits until its balance is calculated',
    { orderType: 105, ladderGroupDetailInfo: { ...ladder, orderSubState: 102, depositRemainTime: 30 } },
    '01 分钟 30秒',
  ],
  [
    'a presale whose balance is not open shows nothing',
    { orderType: 103, presellInfo: { orderSubState: 102, depositAmount: 5, needDepositAmount: 5, remainEndTime: 60 } },
    '',
  ],
  [
    'a shipped order waits for its receipt, even in a ladder group',
    { orderType: 105, orderState: 30, autoReceiveTime: '2026-05-01 12:05:00', ladderGroupDetailInfo: ladder },
    '04 分钟 59秒',
  ],
  [
    'a shipped order without a time for its receipt shows nothing',
    { orderState: 30, autoReceiveTime: null as unknown as undefined },
    '',
  ],
])('countdown: %s', (_, order, text) => {
  expect(follow(order, 1)).toMatchObject({ shown: [text], reloads: 0 })
})

test('when a deadline passes while the order is open, the order reloads once', () => {
  // The deadline is 60 seconds away. The five extra seconds would reveal a second reload.
  expect(follow({ orderState: 30, autoReceiveTime: '2026-05-01 12:01:00' }, 65)).toMatchObject({ reloads: 1 })
})

test('an open presale order reloads once when its balance can be paid, without showing a countdown', () => {
  const presellInfo = { orderSubState: 102, depositAmount: 5, needDepositAmount: 5 }
  const shown = (remainStartTime: string) =>
    follow({ orderType: 103, presellInfo: { ...presellInfo, remainStartTime } }, 60)
  // The balance opens after 30 of the 60 seconds, so the order reloads once while the text stays
  // empty.
  expect(shown('2026-05-01 12:00:30')).toMatchObject({ shown: Array(60).fill(''), reloads: 1 })
  expect(shown('2026-05-01 11:59:30')).toMatchObject({ reloads: 0 })
  // Two months is longer than a JavaScript timer can wait (about 24.8 days). A longer delay
  // overflows and fires at once, which would reload the order far too early.
  expect(shown('2026-07-01 12:00:00')).toMatchObject({ reloads: 0 })
})
