/** Taps belong to one series while each follows the last so soon and so near. */
const PAUSE_MS = 1000
const NEAR_PX = 80

let first: { at: number; layer?: Element | null } | undefined
let last: { at: number; x: number; y: number } | undefined

const layerOf = (target: EventTarget | null) => (target as Element | null)?.closest?.('.van-popup, .app-page')

addEventListener(
  'pointerdown',
  ({ clientX: x, clientY: y, target }) => {
    const at = Date.now()
    const goesOn = last && at - last.at < PAUSE_MS && Math.hypot(x - last.x, y - last.y) < NEAR_PX
    if (!goesOn) first = { at, layer: layerOf(target) }
    last = { at, x, y }
  },
  { capture: true, passive: true },
)

/** Whether a click ends a series of taps that began before its button appeared, or on another page or popup. */
export const isRunningOn = (click: MouseEvent, appearedAt: number) =>
  // A click by the keyboard counts no taps.
  click.detail > 0 && !!first && (first.at < appearedAt || first.layer !== layerOf(click.target))
