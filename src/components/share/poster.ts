import { useLoad } from '@/utils/load'
import { sayNothing, type Report } from '@/utils/request'

export interface Poster {
  /** Address of the picture to show and save. Can be a `data:` address. */
  picture: string
  /** Address to show, if it is not `picture`. */
  shown?: string
  /** Address to send to WeChat, if it is not `picture`. */
  imageUrl?: string
  /** Address to send to the host app, if it is not `picture`. */
  fileUrl?: string
}

/**
 * Poster of a `ShareSheet`, which loads it when needed. `reload()` loads it early, or anew for another record. `drop()`
 * only removes it. Both remove the old poster at once.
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
