import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useActivityCountdown } from './activityCountdown'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const begin = (seconds: number) => {
  const ended = vi.fn()
  const scope = effectScope()
  const parts = scope.run(() => useActivityCountdown(seconds, ended))!
  const tick = () => {
    vi.advanceTimersByTime(1000)
    return ended.mock.calls.length ? 'ended' : parts.value!.seconds
  }
  return { ended, scope, parts, tick }
}

test.each([
  [3, ['02', '01', '00', 'ended']],
  [5.3, ['04', '03', '02', '01', '00', '00', 'ended']],
  [0, ['ended']],
])('%s seconds tick as %j', (seconds, shown) => {
  const { parts, tick, ended } = begin(seconds)
  expect(parts.value).toBeUndefined()
  expect(shown.map(tick)).toEqual(shown)
  vi.advanceTimersByTime(60_000)
  expect(ended).toHaveBeenCalledOnce()
})

test('a phone that slept shows the time that is really left', () => {
  const { parts, tick } = begin(90_061 + 3600)
  tick()
  vi.setSystemTime(Date.now() + 3_599_000)
  tick()
  expect(parts.value).toEqual({ days: 1, hours: '01', minutes: '01', seconds: '00' })
})

test('a removed block says nothing more', () => {
  const { scope, ended } = begin(1)
  scope.stop()
  vi.advanceTimersByTime(10_000)
  expect(ended).not.toHaveBeenCalled()
})
