import type { Id } from '@/utils/types'

declare module '@/platform/page/events' {
  interface ChannelEvents {
    /** The id of the title that is gone. */
    invoiceDeleted: Id
  }
}
