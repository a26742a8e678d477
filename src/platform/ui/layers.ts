import { onScopeDispose, shallowReactive, watch } from 'vue'
import { pageOrNull, type Page } from '../page/page'

interface Layer {
  page: Page | null
  close: () => void
}

const layers = shallowReactive<Layer[]>([])

/** A popup darkens the page. */
export const isVeiled = (page: Page) => layers.some((one) => one.page === page)

export function addLayer(layer: Layer) {
  layers.push(layer)
  return () => {
    const at = layers.indexOf(layer)
    if (at >= 0) layers.splice(at, 1)
  }
}

/** The user's "back" closes this popup before it leaves the page. */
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
