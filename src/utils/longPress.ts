const LONG_MS = 500

/**
 * Listeners that tell a finger resting on an element from a tap or a scroll. When it leaves, nothing is tapped, unless
 * `run` answered false: there was nothing to do.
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
