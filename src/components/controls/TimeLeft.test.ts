/*
 * Mounts real countdowns under a fake clock and reads their text from the DOM. The timers are
 * faked before any moment is computed or any component mounts, so both use the clock that the
 * tests move by hand.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import RowsOfPage from '@/components/lists/RowsOfPage.vue'
import { momentIn } from '@/utils/clock'
import TimeLeft from './TimeLeft.vue'

afterEach(() => vi.useRealTimers())

test('all countdowns share one timer, follow the system clock and send "end" once', async () => {
  vi.useFakeTimers()
  const onEnd = vi.fn()
  const clocks = [
    { until: momentIn(2) },
    { until: momentIn(100 * 3600) },
    { until: momentIn(100 * 3600), days: true },
    { until: momentIn(-5) },
    { until: '' },
  ]
  const draw = vi.fn(() => clocks.map((props) => h(TimeLeft, { ...props, onEnd })))
  const box = document.createElement('div')
  const app = createApp(draw)
  app.mount(box)
  const texts = () => [...box.children].map((clock) => clock.textContent)
  expect(texts()).toEqual(['00:00:02', '100:00:00', '4天 04:00:00', '00:00:00', '00:00:00'])

  // Moves the clock by an hour without firing a timer. With the next 5 seconds, 100:00:00 becomes
  // 98:59:55, which counting ticks alone would miss.
  vi.setSystemTime(Date.now() + 3600_000)
  await vi.advanceTimersByTimeAsync(5000)
  expect(texts().slice(0, 3)).toEqual(['00:00:00', '98:59:55', '4天 02:59:55'])
  expect(onEnd).toHaveBeenCalledOnce()
  // The parent rendered only at mount, so ticks redraw just the countdowns.
  expect(draw).toHaveBeenCalledOnce()
  expect(vi.getTimerCount()).toBe(1)
  app.unmount()
  expect(vi.getTimerCount()).toBe(0)
})

test('a countdown far from the screen pauses, and sends "end" when it comes near', async () => {
  vi.useFakeTimers()
  const onEnd = vi.fn()
  const until = momentIn(2)
  const box = document.createElement('div')
  createApp(() => h(RowsOfPage, { rows: [1] }, () => h(TimeLeft, { until, onEnd }))).mount(box)
  async function skip(skipped: boolean) {
    // The `Event` constructor would drop `skipped`, so it is assigned afterwards.
    box.firstElementChild!.dispatchEvent(Object.assign(new Event('contentvisibilityautostatechange'), { skipped }))
    await vi.advanceTimersByTimeAsync(3000)
  }
  // The 3 seconds here outlast the countdown's 2, yet nothing may change.
  await skip(true)
  expect([box.textContent, onEnd.mock.calls.length]).toEqual(['00:00:02', 0])
  await skip(false)
  expect([box.textContent, onEnd.mock.calls.length]).toEqual(['00:00:00', 1])
})
