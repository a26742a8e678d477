import type { AuthorRow, Flag, VideoInfo } from '@/api/video/front/video'
import { safeDecode, type Query } from '@/platform/page'
import type { Id } from '@/utils/types'

export const workState = { WAITING: 1, APPROVED: 2, REFUSED: 3, DOWN: 4 }

/** The backend's code for a work that was deleted or taken down. */
export const CANNOT_BE_SHOWN = 267

export const isOn = (flag: Flag | undefined) => Number(flag) === 1

export const nameOf = (author: Pick<AuthorRow, 'memberNickname' | 'memberName'>) =>
  author.memberNickname || author.memberName || ''

export const upTo99 = (count: Id | null | undefined) => (Number(count) > 99 ? '99+' : String(count ?? 0))

/** Reads the work's id from a page's query. A scanned mini-program code has it in `scene`. */
export const openedWorkId = ({ video_id, scene }: Query) => video_id || (safeDecode(scene).split('=')[1] ?? '')

/** Returns the topic page (专题) that led the user here, for the cart request. */
export function cartTopicOf({ isJinGang, zhuangTiIds = '', navigationId }: Query) {
  const ids = zhuangTiIds.split(',')
  return Number(isJinGang) ? { decoId: ids[3] ?? ids.at(-1), navigationId } : {}
}

export const picturesOf = ({ videoImage }: VideoInfo) => [videoImage ?? []].flat().filter(Boolean)

/** Aspect ratio (width / height) of a post's picture box: that of the first picture, but at least 3:4. */
export const pictureRatio = ({ width, height }: VideoInfo) =>
  Number(width) > 0 && Number(height) > 0 ? Math.max(Number(width) / Number(height), 0.75) : 1
