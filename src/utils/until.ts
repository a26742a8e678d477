import { watch } from 'vue'

/** Settles once that holds, also while the page is covered. */
export const until = (holds: () => boolean) =>
  new Promise<void>((resolve) => {
    if (holds()) return resolve()
    const { stop } = watch(
      holds,
      () => {
        stop()
        resolve()
      },
      { flush: 'sync' },
    )
  })
