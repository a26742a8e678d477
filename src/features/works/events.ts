import type { BoundStore } from '@/api/video/front/store'
import type { VideoGoods } from '@/api/video/front/video'

export type AuthorTab = 'video' | 'live' | 'goods' | 'favorite'

declare module '@/platform/page/events' {
  interface BusEvents {
    /** A work was opened. Values: the position of its card, and the work's id. */
    updateView: number | string
    /** A like was set or removed. Values: whether the work is liked now, and the work's id. */
    updateLike: boolean
    /** The number of a work's comments. Values: that number, and the work's id. */
    updateComment: number
    /** An anchor (主播) has left a live. */
    updateLiveList: void
  }

  interface Exposed {
    changeTab(tab: AuthorTab): void
    /** Set on the release page by the pages for choosing a shop or goods. */
    selStoreInfo: Pick<BoundStore, 'storeId' | 'storeName'> | undefined
    selGoods: VideoGoods[]
  }
}
