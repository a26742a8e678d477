/*
 * Checks that the pager distinguishes its own scrolling from a swipe.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import TabPager from './TabPager.vue'

afterEach(() => void vi.useRealTimers())

test('if the animation to a new tab stops halfway, the tab stays chosen; a swipe by the user changes it', async () => {
  vi.useFakeTimers()
  const current = ref(0)
  const root = document.createElement('div')
  const onChange = (page: number) => (current.value = page)
  createApp(() => h(TabPager, { count: 3, current: current.value, onChange })).mount(root)
  const pager = root.firstElementChild!
  // Without a real layout, the width is set by hand, and `scrollTo` moves nothing.
  Object.defineProperties(pager, { clientWidth: { value: 300 }, scrollTo: { value() {} } })
  const restAt = (left: number) => {
    pager.scrollLeft = left
    pager.dispatchEvent(new Event('scroll'))
    vi.advanceTimersByTime(200)
  }

  current.value = 2
  await nextTick()
  // Rests near page 1, which starts at 300, yet page 2 stays chosen because no touch came before.
  restAt(320)
  expect(current.value).toBe(2)
  pager.dispatchEvent(new Event('touchmove'))
  restAt(300)
  expect(current.value).toBe(1)
})
