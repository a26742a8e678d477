import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import type { WatchReport } from '@/api/school/front/userVote'

export interface Watching {
  /** Whether the video must be watched before a vote. */
  hasCheckPlay: boolean
  requiredSeconds: number
  /** Length of the video in whole seconds, once it is known. */
  videoAllTime?: number
  isLookSeconds: boolean
}

/** Returns the seconds to watch: the required time, or the whole video if it is shorter. */
export const secondsToReach = ({ requiredSeconds, videoAllTime = Infinity }: Watching) =>
  Math.min(requiredSeconds, videoAllTime)

export function watchTip(watching: Watching) {
  if (!watching.hasCheckPlay || watching.isLookSeconds) return undefined
  return secondsToReach(watching) < watching.requiredSeconds
    ? '需观看完视频后方可投票，感谢您的支持!'
    : `需观看视频满${watching.requiredSeconds}秒后方可投票， 感谢您的支持！`
}

export function signOf(report: WatchReport, key: string) {
  const pairs = Object.entries(report).sort(([a], [b]) => (a < b ? -1 : 1))
  return bytesToHex(md5(utf8ToBytes(key + pairs.flat().join('') + key)))
}
