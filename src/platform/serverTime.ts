/** Less than this comes of the way that an answer takes. */
const CLOSE_MS = 2000

let ahead: number | undefined

/** An answer's `Date`. One that was long on its way, or kept by the browser, is older than the newest one. */
export function noteServerTime(date: string | null) {
  const difference = Date.parse(date ?? '') - Date.now()
  if (!Number.isNaN(difference)) ahead = Math.max(ahead ?? -Infinity, difference)
}

/** The time by the backend's clock, for what it opens and ends: many a phone is minutes off. */
export const serverNow = () => Date.now() + (ahead && Math.abs(ahead) > CLOSE_MS ? ahead : 0)
