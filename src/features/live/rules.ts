import type { Ban, LiveDetail } from '@/api/video/front/live'
import type { Query } from '@/platform/page'
import type { EndRecord } from './room'

export const liveState = { LIVING: 2, RECORDING: 3, REPLAY: 4, DELETED: 5 }

export const BANNED_TEXT = '该直播已被禁止'
export const ENDED_TEXT = '直播已结束'
const DELETED_TEXT = '该直播已被删除'

export const isBanned = (live?: LiveDetail) => Number(live?.playState) === 2
export const isIn = (live: LiveDetail | undefined, state: number) => Number(live?.liveState) === state

/** Returns the ID of the live stream: 0 if there is none, undefined if a scanned `scene` cannot be decoded. */
export function openedLiveId({ scene, live_id }: Query) {
  try {
    return Number(scene ? decodeURIComponent(decodeURIComponent(scene)) : live_id) || 0
  } catch {
    return undefined
  }
}

export interface Overlay {
  title: string
  lines: string[]
}

/** Returns the message that covers the viewer's room if there is nothing left to watch. */
export function overlayOf(live: LiveDetail | undefined, isRefused: boolean, end?: EndRecord): Overlay | undefined {
  if (isIn(live, liveState.DELETED)) return { title: DELETED_TEXT, lines: [] }
  if (isRefused || isBanned(live)) return { title: BANNED_TEXT, lines: live?.forbidReason ? [live.forbidReason] : [] }
  if (isIn(live, liveState.RECORDING)) {
    const counts = live?.live ? [`获赞${live.live.like_num ?? 0} 观看${live.live.click_num ?? 0}`] : []
    return { title: ENDED_TEXT, lines: ['正在录制中，录制完成才可以观看', ...counts] }
  }
  if (!end) return
  const lines = [`直播时长：${end.playbackTime}`, `人气${end.popularityNum} 观看${end.viewingNum}`]
  return { title: end.forbidReason || ENDED_TEXT, lines }
}

/** Returns the address to play, or an empty one. `from` is the second at which a replay starts. */
export function sourceOf(live: LiveDetail): { address: string; from?: number } {
  if (isIn(live, liveState.LIVING)) return { address: live.pullUrl ?? '' }
  if (isIn(live, liveState.REPLAY)) return { address: live.replayUrl?.split(',')[0] ?? '', from: 1 }
  return { address: '' }
}

const banNotice = (ban?: Ban | null) => ({ title: ban?.msg || BANNED_TEXT, content: ban?.remark ?? '' })

/** Returns the message after which the anchor has to leave a live stream that is over. */
export function noticeOf(live: LiveDetail) {
  if (isIn(live, liveState.DELETED)) return { title: '提示', content: DELETED_TEXT }
  if (isBanned(live)) return banNotice(live.msg)
  if (isIn(live, liveState.RECORDING)) return { content: '正在录制中，录制完成才可以观看哦！' }
}

export const refusalNotice = (msg: unknown) =>
  typeof msg === 'string' ? { title: '提示', content: msg } : banNotice(msg as Ban | null)
