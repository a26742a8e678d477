import type { BoundStore } from '@/api/video/front/store'
import type { VideoGoods } from '@/api/video/front/video'

export type AuthorTab = 'video' | 'live' | 'goods' | 'favorite'

declare module '@/platform/page/events' {
  interface BusEvents {
    /** A work was opened: the position of its card, then the work's id. */
    updateView: number | string
    /** A like was set or removed: whether the work is liked now, then the work's id. */
    updateLike: boolean
    /** A work's comments were counted: their number, then the work's id. */
    updateComment: number
    /** An anchor has left a live. */
    updateLiveList: void
  }

  interface Exposed {
    changeTab(tab: AuthorTab): void
    /** The choices of a release page. The pages for choosing a shop and goods set them. */
    selStoreInfo: Pick<BoundStore, 'storeId' | 'storeName'> | undefined
    selGoods: VideoGoods[]
  }
}
