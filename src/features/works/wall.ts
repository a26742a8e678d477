import type { WorkCard } from '@/api/video/front/video'
import type { Address, Query } from '@/platform/page'
import type { Id } from '@/utils/types'

export const workType = { VIDEO: 1, POST: 2 }

/** In rpx. */
const COVER_WIDTH = 345

export const coverHeight = ({ width, height }: WorkCard) =>
  Number(width) > 0 && Number(height) > 0 ? (Number(height) / Number(width)) * COVER_WIDTH : COVER_WIDTH

/** The part of one loaded page that stands in a column. */
interface Piece<Work> {
  page: number
  works: readonly Work[]
  from: number
  to: number
}

/** The two halves of the list, the longer one second. They come in pieces, of which a further page changes only few. */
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

/** The row of a work within its column. */
export function rowOf<Work>(all: readonly Work[], work: Work) {
  const [at, half] = [all.indexOf(work), Math.floor(all.length / 2)]
  return at < half ? at : at - half
}

/** The chain of topics by which a page was opened, for the pages that it opens. */
export const topicContext = ({ isJinGang, zhuangTiIds = '', navigationId = '' }: Query): Query =>
  Number(isJinGang) ? { isJinGang: '1', zhuangTiIds, navigationId } : {}

/** With an `index` the opened page reports its views and likes. */
export function workAddress(work: WorkCard, curLabelId: Id, index?: number, topic: Query = {}): Address {
  const ids = { video_id: work.videoId, author_id: work.authorId }
  const query = { ...ids, curLabelId, index, ...topic }
  if (Number(work.videoType) === workType.VIDEO) return { path: '/extra/svideo/svideoPlay', query }
  return { path: '/extra/graphic/graphicDetail', query: index === undefined ? ids : query }
}
