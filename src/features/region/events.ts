import type { Id } from '@/utils/types'

declare module '@/platform/page/events' {
  interface BusEvents {
    /** The showroom's region page was left by its arrow. */
    refreshData: void
    /** The same for its town page. */
    refreshRegionData: void
  }

  interface Exposed {
    /** The list of headlines loads anew, with this tag chosen. */
    refreshPage: (tagId?: Id) => void
  }
}
