import type { AuthorRow, Flag, VideoInfo } from '@/api/video/front/video'
import { safeDecode, type Query } from '@/platform/page'
import type { Id } from '@/utils/types'

export const workState = { WAITING: 1, APPROVED: 2, REFUSED: 3, DOWN: 4 }

/** The backend's code for a work that is gone. */
export const CANNOT_BE_SHOWN = 267

export const isOn = (flag: Flag | undefined) => Number(flag) === 1

export const nameOf = (author: Pick<AuthorRow, 'memberNickname' | 'memberName'>) =>
  author.memberNickname || author.memberName || ''

export const upTo99 = (count: Id | null | undefined) => (Number(count) > 99 ? '99+' : String(count ?? 0))

/** A scanned code brings it as `scene`. */
export const openedWorkId = ({ video_id, scene }: Query) => video_id || (safeDecode(scene).split('=')[1] ?? '')

/** What a cart add tells of the chain of topics. */
export function cartTopicOf({ isJinGang, zhuangTiIds = '', navigationId }: Query) {
  const ids = zhuangTiIds.split(',')
  return Number(isJinGang) ? { decoId: ids[3] ?? ids.at(-1), navigationId } : {}
}

export const picturesOf = ({ videoImage }: VideoInfo) => [videoImage ?? []].flat().filter(Boolean)

/** Width by height of a post's picture box: that of its first picture, but no narrower than 3 to 4. */
export const pictureRatio = ({ width, height }: VideoInfo) =>
  Number(width) > 0 && Number(height) > 0 ? Math.max(Number(width) / Number(height), 0.75) : 1
