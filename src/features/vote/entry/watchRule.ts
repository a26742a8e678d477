import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import type { WatchReport } from '@/api/school/front/userVote'

export interface Watching {
  /** The campaign wants the video watched before a vote. */
  hasCheckPlay: boolean
  requiredSeconds: number
  /** Whole seconds, once the player knows them. */
  videoAllTime?: number
  isLookSeconds: boolean
}

/** A shorter video need only be watched to its end. */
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
