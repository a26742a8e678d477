import type { WorkCard } from '@/api/video/front/video'
import type { Address, Query } from '@/platform/page'
import type { Id } from '@/utils/types'

export const workType = { VIDEO: 1, POST: 2 }

/** Width of a card's cover in rpx. */
const COVER_WIDTH = 345

export const coverHeight = ({ width, height }: WorkCard) =>
  Number(width) > 0 && Number(height) > 0 ? (Number(height) / Number(width)) * COVER_WIDTH : COVER_WIDTH

/** The works of a loaded page that are in the same column: from position `from` to `to - 1`. */
interface Piece<Work> {
  page: number
  works: readonly Work[]
  from: number
  to: number
}

/** Splits the list into two columns, in pieces per loaded page: a new page then changes only a few pieces. */
export function columnsOf<Work>(pages: readonly (readonly Work[])[]) {
  const columns: [Piece<Work>[], Piece<Work>[]] = [[], []]
  let room = Math.floor(pages.reduce((count, works) => count + works.length, 0) / 2)
  pages.forEach((works, page) => {
    const cut = Math.min(room, works.length)
    room -= cut
    if (cut) columns[0].push({ page, works, from: 0, to: cut })
    if (cut < works.length) columns[1].push({ page, works, from: cut, to: works.length })
  })
  return columns
}

/** Returns a work's position within its column. */
export function rowOf<Work>(all: readonly Work[], work: Work) {
  const [at, half] = [all.indexOf(work), Math.floor(all.length / 2)]
  return at < half ? at : at - half
}

/** Returns the query keys for the topic pages (专题) that led the user here. Further pages get them too. */
export const topicContext = ({ isJinGang, zhuangTiIds = '', navigationId = '' }: Query): Query =>
  Number(isJinGang) ? { isJinGang: '1', zhuangTiIds, navigationId } : {}

/** Returns the address of a work's page. With an `index`, that page reports views and likes back to the wall. */
export function workAddress(work: WorkCard, curLabelId: Id, index?: number, topic: Query = {}): Address {
  const ids = { video_id: work.videoId, author_id: work.authorId }
  const query = { ...ids, curLabelId, index, ...topic }
  if (Number(work.videoType) === workType.VIDEO) return { path: '/extra/svideo/svideoPlay', query }
  return { path: '/extra/graphic/graphicDetail', query: index === undefined ? ids : query }
}
