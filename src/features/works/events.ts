import type { BoundStore } from '@/api/video/front/store'
import type { VideoGoods } from '@/api/video/front/video'

export type AuthorTab = 'video' | 'live' | 'goods' | 'favorite'

declare module '@/platform/page/events' {
  interface BusEvents {
    /** A work was opened. Sends the position of its card and, as `about`, the work's id. */
    updateView: number | string
    /** A like was set or removed. Sends whether the work is liked now and, as `about`, the work's id. */
    updateLike: boolean
    /** A post's comments were opened, or one was sent or deleted. Sends their number and, as `about`, the post's id. */
    updateComment: number
    /** An anchor (主播) has left a live stream. */
    updateLiveList: void
  }

  interface Exposed {
    changeTab(tab: AuthorTab): void
    /** Choices of a page that releases a work or live stream. The pages for choosing a shop or goods set them. */
    selStoreInfo: Pick<BoundStore, 'storeId' | 'storeName'> | undefined
    selGoods: VideoGoods[]
  }
}
