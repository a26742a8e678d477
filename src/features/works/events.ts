import type { BoundStore } from '@/api/video/front/store'
import type { VideoGoods } from '@/api/video/front/video'

export type AuthorTab = 'video' | 'live' | 'goods' | 'favorite'

declare module '@/platform/page/events' {
  interface BusEvents {
    /** A work was opened from the card at this position. Like the next two, it comes with the work's id. */
    updateView: number | string
    /** The work is now liked, or no longer. */
    updateLike: boolean
    /** The work has this many comments. */
    updateComment: number
    /** An anchor has left the live. */
    updateLiveList: void
  }

  interface Exposed {
    changeTab(tab: AuthorTab): void
    /** A release page's choices, which its choosers set. */
    selStoreInfo: Pick<BoundStore, 'storeId' | 'storeName'> | undefined
    selGoods: VideoGoods[]
  }
}
