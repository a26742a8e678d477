import type { Id } from '@/utils/types'

declare module '@/platform/page/events' {
  interface ChannelEvents {
    /** Id of the invoice title that was deleted. */
    invoiceDeleted: Id
  }
}
