import { onScopeDispose, ref, shallowReactive, watch } from 'vue'
import { pageOrNull, type Page } from '../page/page'

interface Layer {
  page: Page | null
  close: () => void
}

const layers = shallowReactive<Layer[]>([])

/** Whether a popup darkens the page. */
export const isVeiled = (page: Page | undefined) => !!page && layers.some((one) => one.page === page)

const OPENING_MS = 400
let opening: ReturnType<typeof setTimeout> | undefined
/** Whether a sheet is just opening. Taps are blocked meanwhile. */
export const isOpening = ref(false)

/** Blocks taps while a sheet opens. A second tap on the button that opened it could hit the sheet or close it. */
export function restTaps() {
  isOpening.value = true
  clearTimeout(opening)
  opening = setTimeout(() => (isOpening.value = false), OPENING_MS)
}

export function addLayer(layer: Layer) {
  layers.push(layer)
  return () => {
    const at = layers.indexOf(layer)
    if (at >= 0) layers.splice(at, 1)
  }
}

/** Lets the user's "back" close a popup before it leaves the page. */
export function useBackCloses(isOpen: () => boolean, close: () => void) {
  const page = pageOrNull()
  let end: (() => void) | undefined
  const follow = (open: boolean) => {
    end?.()
    end = open ? addLayer({ page, close }) : undefined
  }
  watch(isOpen, follow, { immediate: true, flush: 'sync' })
  onScopeDispose(() => end?.())
}

export function closeTopLayer(page: Page | undefined) {
  const layer = layers.filter((one) => one.page === null || one.page === page).at(-1)
  layer?.close()
  return !!layer
}
