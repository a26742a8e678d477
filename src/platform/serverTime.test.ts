import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => void (vi.useRealTimers(), vi.resetModules()))

test.each([
  ['a phone that is fast', -15 * 60, -15 * 60],
  ['a phone that is right, but for the way of the answer', -1, 0],
])('%s follows the backend’s clock', async (_, seconds, expected) => {
  vi.useFakeTimers({ now: new Date('2026-05-01T12:00:00Z'), toFake: ['Date'] })
  const { noteServerTime, serverNow } = await import('./serverTime')
  const answered = (at: number) => noteServerTime(new Date(Date.now() + at * 1000).toUTCString())
  answered(seconds)
  // An answer that the browser has kept is older.
  answered(seconds - 3600)
  noteServerTime(null)
  expect((serverNow() - Date.now()) / 1000).toBe(expected)
})
