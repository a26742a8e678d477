/*
 * Mounts a carousel inside a provided page and checks, with fake timers, which conditions hold
 * back its slides.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import { Page, providePage } from '@/platform/page/page'
import Carousel from './Carousel.vue'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a carousel does not advance while its page is covered or the browser tab is hidden', async () => {
  vi.useFakeTimers()
  // Reports the carousel as on screen at once, so that being out of view cannot be why it stands
  // still.
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(tell: (entries: object[]) => void) {
        tell([{ isIntersecting: true }])
      }
      observe() {}
    },
  )
  const page = new Page('/pages/index/index', {})
  const change = vi.fn()
  const setup = () => {
    providePage(page)
    return () => h(Carousel, { slides: [1, 2, 3], onChange: change })
  }
  createApp({ setup }).mount(document.createElement('div'))
  page.covered.value = true
  await vi.advanceTimersByTimeAsync(20_000)
  page.covered.value = false
  // The page is uncovered by now, which leaves the hidden tab as the only obstacle.
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(change).not.toHaveBeenCalled()
  hidden.mockRestore()
  // Four seconds must bring exactly one change, so the missed slides are not made up for.
  await vi.advanceTimersByTimeAsync(4000)
  expect(change).toHaveBeenCalledOnce()
})
