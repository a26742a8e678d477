import type { Id } from '@/utils/types'

declare module '@/platform/page/events' {
  interface BusEvents {
    /** The member has followed or unfollowed the shop on another page. */
    storeFollowChange: { storeId: Id; isFollow: boolean }
  }
}
