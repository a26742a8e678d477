import { useLoad } from '@/utils/load'
import { sayNothing, type Report } from '@/utils/request'

export interface Poster {
  /** What is shown and saved: an address, also one that holds the picture itself. */
  picture: string
  /** What is shown, where that is not `picture`. */
  shown?: string
  /** What WeChat is handed, where that is not `picture`. */
  imageUrl?: string
  /** What the host app is handed, where that is not `picture`. */
  fileUrl?: string
}

/**
 * The poster of a `ShareSheet`, which asks for it when its view opens without one. `reload()` asks ahead, or anew for
 * another record; `drop()` only forgets. Either way the former poster is gone at once.
 */
export function usePoster(draw: () => Promise<Poster>, { report = sayNothing }: { report?: Report } = {}) {
  const load = useLoad(draw, { immediate: false, renews: false, report })
  function drop() {
    load.cancel()
    load.data = undefined
  }
  return { load, reload: () => load.reload({ keep: false }), drop }
}

export type PosterSource = ReturnType<typeof usePoster>
