/** Picture and name from a tapped goods card. The goods page shows them until its data has loaded. */
export interface Glimpse {
  picture?: string | null
  name?: string
}

declare module '@/platform/page/events' {
  interface ChannelEvents {
    glimpse: Glimpse
  }
}
