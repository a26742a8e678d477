import { watch } from 'vue'

/** Resolves once the condition is true, even while the page is covered by another. */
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
