import { ref } from 'vue'
import { device } from '@/platform/device'
import { usePage } from '@/platform/page'

const BAR_FROM = 50
const OPAQUE_FROM = 350
const BAR_HEIGHT = 50

/** Sections of the page in the order of its tabs. */
export type Section = 0 | 1 | 2 | 3

/** Follows which section is in view. Each section is marked by `data-section`. */
export function useSections() {
  const page = usePage()
  const isNavShow = ref(false)
  const noOpcity = ref(false)
  const currentNav = ref<Section>(0)
  const covered = BAR_HEIGHT + device.statusBarHeight
  /** Whether the page is scrolling to a tapped tab. Until the next touch, scrolling does not change the marked tab. */
  let dis = false

  function offsetOf(section: Section): number {
    const element = page.scroller?.querySelector(`[data-section="${section}"]`)
    // The section is not rendered yet, or hidden.
    if (!element?.getClientRects().length) return Infinity
    const top = element.getBoundingClientRect().top - page.scroller!.getBoundingClientRect().top
    return top + page.scrollTop - covered
  }

  page.on('scroll', (top) => {
    if (dis) return
    isNavShow.value = top > BAR_FROM
    noOpcity.value = top > OPAQUE_FROM
    if (!isNavShow.value) return
    // Add one pixel, because scrolling to a section may end on a fraction of a pixel.
    currentNav.value = ([3, 2, 1] as const).find((section) => top + 1 >= offsetOf(section)) ?? 0
  })

  function clickNav(section: Section) {
    currentNav.value = section
    dis = true
    if (section === 0) isNavShow.value = false
    // While the lower sections load, scroll to the end of the page. A browser would scroll to the top for `Infinity`.
    page.scrollTo(section === 0 ? 0 : Math.min(offsetOf(section), page.scroller!.scrollHeight), true)
  }

  return { isNavShow, noOpcity, currentNav, clickNav, touched: () => void (dis = false) }
}
