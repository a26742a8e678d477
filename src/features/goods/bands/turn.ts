import { serverNow } from '@/platform/serverTime'
import { momentIn } from '@/utils/clock'
import { parseTime } from '@/utils/countdown'

/**
 * When an activity begins, or ends by the seconds that its record gives. One that is over by these is asked about
 * again a second later: the backend's own clock has the last word.
 */
export function turnOf({ startTime, distanceEndTime }: { startTime?: string; distanceEndTime?: number }) {
  const start = parseTime(startTime)
  return start > serverNow() ? start : momentIn(Math.max(1, Number(distanceEndTime) || 0))
}
