import type { WorkCard } from '@/api/video/front/video'
import { bus, router, usePage, type Query } from '@/platform/page'
import { storage } from '@/platform/storage'
import appEvent from '@/utils/app-event'
import { isSignedIn } from '@/utils/login'
import type { Id } from '@/utils/types'
import { rowOf, workAddress } from './wall'

export interface WallOptions {
  list: { pages: readonly WorkCard[][] }
  curLabelId?: Id
  /** Goes to the opened works. */
  topic?: Query
  /** Inside the maker's host app a guest is signed in there first. */
  hostLogin?: boolean
  /** Views and likes of the opened work count on its card; the works must be reactive. */
  keepsCounts?: boolean
}

/** Answers what a tap on a card does. */
export function useWall(wall: WallOptions) {
  const page = usePage()
  let tapped: WorkCard | undefined

  function count(field: 'clickNum' | 'likeNum', step: number) {
    // Pages further up tell of works that other lists have opened.
    if (tapped && (page.isTop || router.below === page)) tapped[field] = Math.max(0, Number(tapped[field] ?? 0) + step)
  }
  bus.on('updateView', () => count('clickNum', 1))
  bus.on('updateLike', (liked) => count('likeNum', liked ? 1 : -1))

  return function goVideoPlay(work: WorkCard) {
    if (wall.hostLogin && !isSignedIn() && storage.get('PAGE_SOURCE')?.platform === 'dravix')
      return appEvent.getSecretKey()
    tapped = wall.keepsCounts ? work : undefined
    router.navigate(workAddress(work, wall.curLabelId ?? 0, tapped && rowOf(wall.list.pages.flat(), work), wall.topic))
  }
}
