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

/** The true time by the backend's clock: many a phone is minutes off. */
export function trueNow() {
  if (!ahead) return Date.now()
  // A clock that has moved by just the difference was put right.
  const isRight = [ahead, ahead - (clockStart() - startThen)].some((left) => Math.abs(left) <= CLOSE_MS)
  return Date.now() + (isRight ? 0 : ahead)
}

const CHINA_MINUTES = 8 * 60

/**
 * Now, for what the backend opens and ends. Its texts give China's time and are read as the phone's own, so a phone
 * abroad must take China's clock for its own, too.
 */
export const serverNow = () => trueNow() + (new Date().getTimezoneOffset() + CHINA_MINUTES) * 60_000
