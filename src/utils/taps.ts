/** Taps form a series if each follows the last within this time and distance. */
const PAUSE_MS = 500
const NEAR_PX = 80
/** A finger that moves less than this only trembles. */
const TREMBLE_PX = 8
/** If a popup closes under the finger, the page below ignores the running series of taps for this long. */
const SHIELD_MS = 1000

interface Tap {
  at: number
  layer?: Element | null
}

let first: Tap | undefined
/** The series' first tap on the page or popup that the latest tap has hit. */
let landed: Tap | undefined
let last: { at: number; x: number; y: number; moved?: boolean } | undefined

const layerOf = (target: EventTarget | null) => (target as Element | null)?.closest?.('.van-popup, .app-page')

addEventListener(
  'pointerdown',
  // `timeStamp` is the moment of the touch, which a slow phone may handle much later.
  ({ clientX: x, clientY: y, target, timeStamp: at }) => {
    const goesOn = last && at - last.at < PAUSE_MS && Math.hypot(x - last.x, y - last.y) < NEAR_PX
    const tap = { at, layer: layerOf(target) }
    if (!goesOn) first = tap
    if (!goesOn || landed?.layer !== tap.layer) landed = tap
    last = { at, x, y }
  },
  { capture: true, passive: true },
)

// Hides the small moves of a trembling finger from the page. On an iPhone, a carousel, a wheel or a pulled page would
// follow each pixel, and the touch would then be no click.
addEventListener(
  'touchmove',
  (event) => {
    if (!last || last.moved) return
    const [{ clientX, clientY }, second] = event.touches
    last.moved = !!second || Math.hypot(clientX - last.x, clientY - last.y) >= TREMBLE_PX
    if (!last.moved) event.stopPropagation()
  },
  { capture: true, passive: true },
)

/** Returns when the latest tap began. If the tap takes the focus from a field, the field's `blur` comes later. */
export const touchedAt = () => last?.at ?? 0

let correctedAt = 0
/** Call it when a field's value is corrected as the field loses its focus. */
export const noteCorrection = () => void (correctedAt = performance.now())

/** Whether the latest taps corrected a field by leaving it. They must not save a value that the user has not seen. */
export function hasJustCorrected() {
  const isUnseen = correctedAt >= (first?.at ?? 0) && correctedAt !== touchedAt()
  // Stays true for further taps of the series, but not for a key press, which is no tap.
  if (isUnseen) correctedAt = touchedAt()
  return isUnseen
}

/** Whether a click ends a series of taps that began before its button appeared, or on another page or popup. */
export function isRunningOn(click: MouseEvent, appearedAt: number) {
  // A click by the keyboard has no taps.
  if (!click.detail || !first || !landed) return false
  return first.at < appearedAt || (first.layer !== landed.layer && click.timeStamp - landed.at < SHIELD_MS)
}
