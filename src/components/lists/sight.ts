import { onBeforeUnmount, onMounted, type ShallowRef } from 'vue'

/**
 * Reports whether a box with `content-visibility: auto` is near the screen, where `contentvisibilityautostatechange`
 * does not: in browsers without this event, and on iPhones, which skip no rows. Do not call `getComputedStyle` here:
 * Chromium would then show nothing of a page that becomes visible again.
 */
export function useSightOf(box: Readonly<ShallowRef<HTMLElement | null>>, noteSight: (isNear: boolean) => void) {
  let nearness: IntersectionObserver | undefined
  onMounted(() => {
    if ('oncontentvisibilityautostatechange' in box.value! && !CSS.supports('-webkit-touch-callout', 'none')) return
    nearness = new IntersectionObserver((seen) => noteSight(seen.at(-1)!.isIntersecting))
    nearness.observe(box.value!)
  })
  onBeforeUnmount(() => nearness?.disconnect())
}
