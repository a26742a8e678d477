/*
 * Tracks one pointer gesture on a grid of four columns and reports which cell was dropped on
 * which. `listenersOf` gives a cell its handlers, which share `start`, `drag` and `wasDragged`.
 * The grid itself is not reordered here: `dropped` has to do that.
 */
import { shallowRef, type Ref } from 'vue'

const COLUMNS = 4
const TAP_PX = 8

const within = (value: number, last: number) => Math.min(Math.max(Math.floor(value), 0), last)

/** Lets users drag one of a grid's first `count` square cells onto another. Outside these, the nearest cell counts. */
export function useSwapDrag(
  grid: Readonly<Ref<HTMLElement | null>>,
  count: () => number,
  dropped: (from: number, to: number) => void,
) {
  const drag = shallowRef<{ from: number; to: number; shift: string }>()
  let start: { from: number; x: number; y: number } | undefined
  // Keeps its value after the release, until the next `pointerdown`, so `isTap` can still judge
  // the finished gesture.
  let wasDragged = false

  function cellUnder({ clientX, clientY }: PointerEvent) {
    const { left, top, width } = grid.value!.getBoundingClientRect()
    const side = width / COLUMNS
    const row = Math.max(0, Math.floor((clientY - top) / side))
    // In a 400px wide grid with 6 cells, the point (250, 130) is in row 1, column 2. That gives
    // index 6, limited to 5.
    return within(row * COLUMNS + within((clientX - left) / side, COLUMNS - 1), count() - 1)
  }

  const end = () => (start = drag.value = undefined)

  const listenersOf = (from: number) => ({
    pointerdown(event: PointerEvent) {
      wasDragged = false
      start = { from, x: event.clientX, y: event.clientY }
    },
    pointermove(event: PointerEvent) {
      if (start?.from !== from || !event.buttons) return
      const [x, y] = [event.clientX - start.x, event.clientY - start.y]
      if (!drag.value && Math.hypot(x, y) < TAP_PX) return
      wasDragged = true
      ;(event.currentTarget as Element).setPointerCapture(event.pointerId)
      drag.value = { from, to: cellUnder(event), shift: `translate(${x}px, ${y}px)` }
    },
    pointerup() {
      // A tap also calls `dropped`, with the same index twice.
      if (start) dropped(start.from, drag.value?.to ?? start.from)
      end()
    },
    pointercancel: end,
  })

  return { drag, listenersOf, isTap: () => !wasDragged }
}
