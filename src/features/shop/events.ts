import type { Id } from '@/utils/types'

declare module '@/platform/page/events' {
  interface BusEvents {
    /** Another page has followed the shop, or stopped. */
    storeFollowChange: { storeId: Id; isFollow: boolean }
  }
}
