import { ref } from 'vue'
import { device } from '@/platform/device'
import { usePage } from '@/platform/page'

const BAR_FROM = 50
const OPAQUE_FROM = 350
const BAR_HEIGHT = 50

/** The parts of the page that its tabs lead to, in their order. */
export type Section = 0 | 1 | 2 | 3

/** Follows which section the reader is in; each stands on the page as `data-section`. */
export function useSections() {
  const page = usePage()
  const isNavShow = ref(false)
  const noOpcity = ref(false)
  const currentNav = ref<Section>(0)
  const covered = BAR_HEIGHT + device.statusBarHeight
  /** A tapped tab stays marked while the page scrolls to it, until the next touch. */
  let dis = false

  function offsetOf(section: Section): number {
    const element = page.scroller?.querySelector(`[data-section="${section}"]`)
    // Not drawn yet, or not shown.
    if (!element?.getClientRects().length) return Infinity
    const top = element.getBoundingClientRect().top - page.scroller!.getBoundingClientRect().top
    return top + page.scrollTop - covered
  }

  page.on('scroll', (top) => {
    if (dis) return
    isNavShow.value = top > BAR_FROM
    noOpcity.value = top > OPAQUE_FROM
    if (!isNavShow.value) return
    // One pixel more: a scroll to a section may end on a fraction.
    currentNav.value = ([3, 2, 1] as const).find((section) => top + 1 >= offsetOf(section)) ?? 0
  })

  function clickNav(section: Section) {
    currentNav.value = section
    dis = true
    if (section === 0) isNavShow.value = false
    page.scrollTo(section === 0 ? 0 : offsetOf(section), true)
  }

  return { isNavShow, noOpcity, currentNav, clickNav, touched: () => void (dis = false) }
}
