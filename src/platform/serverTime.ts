/** Less than this comes of the way that an answer takes. */
const CLOSE_MS = 2000

let ahead: number | undefined
/** Moves when the phone's clock is set, and while many a phone sleeps. */
const clockStart = () => Date.now() - performance.now()
let startThen = 0

/** An answer's `Date`. One that was long on its way, or kept by the browser, is older than the newest one. */
export function noteServerTime(date: string | null) {
  const difference = Date.parse(date ?? '') - Date.now()
  if (Number.isNaN(difference)) return
  const hasMoved = Math.abs(clockStart() - startThen) > CLOSE_MS
  ahead = hasMoved ? difference : Math.max(ahead ?? -Infinity, difference)
  startThen = clockStart()
}

/** The time by the backend's clock, for what it opens and ends: many a phone is minutes off. */
export function serverNow() {
  if (!ahead) return Date.now()
  // A clock that has moved by just the difference was put right.
  const isRight = [ahead, ahead - (clockStart() - startThen)].some((left) => Math.abs(left) <= CLOSE_MS)
  return Date.now() + (isRight ? 0 : ahead)
}
