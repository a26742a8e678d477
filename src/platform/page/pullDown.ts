import { ref, watch, type Ref } from 'vue'
import type { Page } from './page'

const RELEASE_AT = 60
const LONGEST = 100

/** Pull-down refresh by touch: the indicator above the content grows with the finger. */
export function usePullDown(page: Page, scroller: Ref<HTMLElement | undefined>) {
  const height = ref(0)
  let startY = 0
  let following = false

  watch(page.pulling, (pulling) => (height.value = pulling ? RELEASE_AT : 0))
  if (!page.settings.pullDown) return { height, listeners: {} }

  const listeners = {
    touchstart(event: TouchEvent) {
      following = !page.pulling.value && scroller.value!.scrollTop <= 0 && page.hears('pullDown')
      startY = event.touches[0].clientY
    },
    touchmove(event: TouchEvent) {
      if (!following) return
      const way = event.touches[0].clientY - startY
      if (way <= 0 || scroller.value!.scrollTop > 0) {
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
