import { ref, watch, type Ref } from 'vue'
import type { Page } from './page'

const RELEASE_AT = 60
const LONGEST = 100

/** Whether a touch can pull the page down: nothing under the finger is scrolled or has a fixed position. */
function isAtTop(touched: Element, scroller: HTMLElement) {
  for (let box: Element | null = touched; box && box !== scroller; box = box.parentElement) {
    if (box.scrollTop > 0 || getComputedStyle(box).position === 'fixed') return false
  }
  return scroller.scrollTop <= 0
}

/** Adds pull-down refresh by touch. The indicator above the content grows with the finger. */
export function usePullDown(page: Page, scroller: Ref<HTMLElement | undefined>) {
  const height = ref(0)
  let start = { clientX: 0, clientY: 0 }
  let following = false

  watch(page.pulling, (pulling) => (height.value = pulling ? RELEASE_AT : 0))
  if (!page.settings.pullDown) return { height, listeners: {} }

  const listeners = {
    touchstart(event: TouchEvent) {
      following = !page.pulling.value && page.hears('pullDown') && isAtTop(event.target as Element, scroller.value!)
      const { clientX, clientY } = event.touches[0]
      start = { clientX, clientY }
    },
    touchmove(event: TouchEvent) {
      if (!following) return
      const { clientX, clientY } = event.touches[0]
      const way = clientY - start.clientY
      // A sideways move is meant for a carousel, so it does not pull the page down.
      if (!height.value && Math.abs(clientX - start.clientX) > Math.abs(way)) following = false
      if (!following || way <= 0 || scroller.value!.scrollTop > 0) {
        height.value = 0
        return
      }
      if (event.cancelable) event.preventDefault()
      height.value = Math.min(LONGEST, way / 2)
    },
    touchend() {
      if (!following) return
      following = false
      if (height.value >= RELEASE_AT) void page.refresh()
      else height.value = 0
    },
  }
  return { height, listeners: { ...listeners, touchcancel: listeners.touchend } }
}
