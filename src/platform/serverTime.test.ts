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
/** The phone's clock alone goes on: it is set, or the phone sleeps. */
const moveClock = (ms: number) => vi.setSystemTime(Date.now() + ms)

test.each([
  ['a phone that is fast', -15 * MINUTE, -15 * MINUTE],
  ['a phone that is right, but for the way of the answer', -1000, 0],
])('%s follows the backend’s clock', (_, ms, expected) => {
  answered(ms)
  // An answer that the browser has kept is older.
  answered(ms - 60 * MINUTE)
  time.noteServerTime(null)
  expect(ahead()).toBe(expected)
})

test.each([15 * MINUTE, -15 * MINUTE])('a clock that was %d ms behind counts once it is put right', (behind) => {
  answered(behind)
  moveClock(behind)
  expect(ahead()).toBe(0)
  answered(-1000)
  expect(ahead()).toBe(0)
})

test('a clock that is set wrong is known with the next answer, and a phone that sleeps forgets nothing', () => {
  answered(0)
  moveClock(60 * MINUTE)
  answered(-60 * MINUTE)
  expect(ahead()).toBe(-60 * MINUTE)
  moveClock(5 * MINUTE)
  expect(ahead()).toBe(-60 * MINUTE)
})
