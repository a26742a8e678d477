/** Smaller differences between the clocks are ignored, because a response needs time to arrive. */
const CLOSE_MS = 2000

let ahead: number | undefined
/** The app's start by the phone's clock. It changes when the clock is set, and on many phones during sleep. */
const clockStart = () => Date.now() - performance.now()
let startThen = 0

/** Reads the backend's time from a response's `Date`. Ignores older times, which come from slow or cached responses. */
export function noteServerTime(date: string | null) {
  const difference = Date.parse(date ?? '') - Date.now()
  if (Number.isNaN(difference)) return
  const hasMoved = Math.abs(clockStart() - startThen) > CLOSE_MS
  ahead = hasMoved ? difference : Math.max(ahead ?? -Infinity, difference)
  startThen = clockStart()
}

/** Returns the time by the backend's clock, because many phones are minutes off. */
export function trueNow() {
  if (!ahead) return Date.now()
  // If the phone's clock has since moved by about this difference, the user has corrected it.
  const isRight = [ahead, ahead - (clockStart() - startThen)].some((left) => Math.abs(left) <= CLOSE_MS)
  return Date.now() + (isRight ? 0 : ahead)
}

const CHINA_MINUTES = 8 * 60

/**
 * Returns the current time for comparing it with the backend's dates. These are in China's time, but the app reads them
 * as local time. So a phone abroad needs its own time shifted to China's.
 */
export const serverNow = () => trueNow() + (new Date().getTimezoneOffset() + CHINA_MINUTES) * 60_000
