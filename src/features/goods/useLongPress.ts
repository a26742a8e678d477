const LONG_MS = 500

/** Listeners that tell a finger resting on an element from a tap or a scroll. */
export function useLongPress(run: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const end = () => clearTimeout(timer)
  return {
    touchstart: () => {
      end()
      timer = setTimeout(run, LONG_MS)
    },
    touchmove: end,
    touchend: end,
    touchcancel: end,
    contextmenu: (event: Event) => event.preventDefault(),
  }
}
