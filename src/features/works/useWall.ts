import type { WorkCard } from '@/api/video/front/video'
import { bus, router, type Query } from '@/platform/page'
import { sameId } from '@/utils/ids'
import type { Id } from '@/utils/types'
import { startHostLogin } from './actions'
import { rowOf, workAddress } from './wall'

export interface WallOptions {
  list: { pages: readonly WorkCard[][]; noteSight?: (number: number, isNear: boolean) => void }
  curLabelId?: Id
  /** Query keys of the topic pages (专题) that led here. The opened works get them too. */
  topic?: Query
  /** In the host app, a guest must log in before a work opens. */
  hostLogin?: boolean
  /** Whether a card's views and likes are updated after its work was opened. The works must then be reactive. */
  keepsCounts?: boolean
}

/** Returns the click handler of the cards. */
export function useWall(wall: WallOptions) {
  let tapped: WorkCard | undefined

  function count(field: 'clickNum' | 'likeNum', step: number, videoId?: Id) {
    if (tapped && sameId(tapped.videoId, videoId)) tapped[field] = Math.max(0, Number(tapped[field] ?? 0) + step)
  }
  bus.on('updateView', (_, videoId) => count('clickNum', 1, videoId))
  bus.on('updateLike', (liked, videoId) => count('likeNum', liked ? 1 : -1, videoId))

  return function goVideoPlay(work: WorkCard) {
    if (wall.hostLogin && startHostLogin()) return
    tapped = wall.keepsCounts ? work : undefined
    router.navigate(workAddress(work, wall.curLabelId ?? 0, tapped && rowOf(wall.list.pages.flat(), work), wall.topic))
  }
}
