import { serverNow } from '@/platform/serverTime'
import { momentIn } from '@/utils/clock'
import { parseTime } from '@/utils/countdown'

/**
 * Returns when an activity begins or, if it has begun, when it ends. If no time is left, returns the next second: the
 * page then reloads, because only the backend decides when the activity is over.
 */
export function turnOf({ startTime, distanceEndTime }: { startTime?: string; distanceEndTime?: number }) {
  const start = parseTime(startTime)
  return start > serverNow() ? start : momentIn(Math.max(1, Number(distanceEndTime) || 0))
}
