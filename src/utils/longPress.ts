const LONG_MS = 500

/**
 * Returns the event listeners that call `run` on a long press. No tap follows then, unless `run` returned false because
 * there was nothing to do.
 */
export function useLongPress(run: () => boolean | void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let done = false
  const end = () => clearTimeout(timer)
  return {
    touchstart: () => {
      end()
      done = false
      timer = setTimeout(() => (done = run() !== false), LONG_MS)
    },
    touchmove: end,
    touchend: (event: Event) => {
      end()
      if (done) event.preventDefault()
    },
    touchcancel: end,
    contextmenu: (event: Event) => event.preventDefault(),
  }
}
