/** Taps belong to one series while each follows the last so soon and so near. */
const PAUSE_MS = 500
const NEAR_PX = 80
/** A finger that has moved less only trembles. */
const TREMBLE_PX = 8
/** A popup that has closed under the finger shields the page below no longer than this. */
const SHIELD_MS = 1000

interface Tap {
  at: number
  layer?: Element | null
}

let first: Tap | undefined
/** The first tap of the series on the layer that it has reached. */
let landed: Tap | undefined
let last: { at: number; x: number; y: number; moved?: boolean } | undefined

const layerOf = (target: EventTarget | null) => (target as Element | null)?.closest?.('.van-popup, .app-page')

addEventListener(
  'pointerdown',
  // The moment of the touch: a slow phone may handle it much later.
  ({ clientX: x, clientY: y, target, timeStamp: at }) => {
    const goesOn = last && at - last.at < PAUSE_MS && Math.hypot(x - last.x, y - last.y) < NEAR_PX
    const tap = { at, layer: layerOf(target) }
    if (!goesOn) first = tap
    if (!goesOn || landed?.layer !== tap.layer) landed = tap
    last = { at, x, y }
  },
  { capture: true, passive: true },
)

// An iPhone tells the page of each pixel, and makes no click of a touch that a carousel, a wheel or a pulled page has
// followed. So nobody hears of a finger that trembles, as on other phones.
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

/** When the finger of the latest tap came down, which is before the field it left has lost the focus. */
export const touchedAt = () => last?.at ?? 0

let correctedAt = 0
/** A field was corrected as it was left. */
export const noteCorrection = () => void (correctedAt = performance.now())

/** Whether the latest series of taps has done that by leaving the field. It saves nothing: the new value was not seen yet. */
export function hasJustCorrected() {
  const isUnseen = correctedAt >= (first?.at ?? 0) && correctedAt !== touchedAt()
  // Stays true for the next tap of the series, but not for a key, which touches nothing.
  if (isUnseen) correctedAt = touchedAt()
  return isUnseen
}

/** Whether a click ends a series of taps that began before its button appeared, or on another page or popup. */
export function isRunningOn(click: MouseEvent, appearedAt: number) {
  // A click by the keyboard counts no taps.
  if (!click.detail || !first || !landed) return false
  return first.at < appearedAt || (first.layer !== landed.layer && click.timeStamp - landed.at < SHIELD_MS)
}
