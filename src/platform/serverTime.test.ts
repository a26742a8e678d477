/*
 * Checks how `serverNow` follows response dates while the phone's clock is wrong, corrected or
 * asleep. Tests note dates relative to the fake clock and read the resulting difference through
 * `ahead`. The expected values hold in China's time zone, where `serverNow` adds no shift.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const MINUTE = 60_000
const load = () => import('./serverTime')
let time: Awaited<ReturnType<typeof load>>

beforeEach(async () => {
  vi.useFakeTimers({ now: new Date('2026-05-01T12:00:00Z'), toFake: ['Date', 'performance'] })
  time = await load()
})
afterEach(() => void (vi.useRealTimers(), vi.resetModules()))

const answered = (ms: number) => time.noteServerTime(new Date(Date.now() + ms).toUTCString())
const ahead = () => time.serverNow() - Date.now()
/** Moves only the phone's clock, as happens when it is set or when the phone sleeps. */
const moveClock = (ms: number) => vi.setSystemTime(Date.now() + ms)

test.each([
  ['the phone is 15 minutes fast', -15 * MINUTE, -15 * MINUTE],
  ['the phone is right, and the response took a second', -1000, 0],
])('the time follows the backend’s clock: %s', (_, ms, expected) => {
  answered(ms)
  // A response from the browser's cache has an older date.
  answered(ms - 60 * MINUTE)
  time.noteServerTime(null)
  expect(ahead()).toBe(expected)
})

test.each([15 * MINUTE, -15 * MINUTE])(
  'a phone clock that was %d ms wrong is trusted after it has been corrected',
  (behind) => {
    answered(behind)
    moveClock(behind)
    expect(ahead()).toBe(0)
    // The clock has moved since the last response, so -1000 replaces even a stored 15 minutes,
    // which would otherwise win as the larger value.
    answered(-1000)
    expect(ahead()).toBe(0)
  },
)

test('the next response detects a phone clock that was set wrong; its error stays known while the phone sleeps', () => {
  answered(0)
  moveClock(60 * MINUTE)
  answered(-60 * MINUTE)
  expect(ahead()).toBe(-60 * MINUTE)
  // Neither -60 nor -60 - 5 = -65 minutes is within two seconds of zero, so the error still
  // applies.
  moveClock(5 * MINUTE)
  expect(ahead()).toBe(-60 * MINUTE)
})
