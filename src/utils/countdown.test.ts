import { expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useCountdown } from './countdown'

test('start() after the page has closed starts no countdown', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const onEnd = vi.fn()
  const scope = effectScope()
  const { start } = scope.run(() => useCountdown(onEnd))!
  start(2)
  vi.advanceTimersByTime(2000)
  expect(onEnd).toHaveBeenCalledOnce()

  scope.stop()
  start(2)
  vi.advanceTimersByTime(2000)
  expect(onEnd).toHaveBeenCalledOnce()
})
