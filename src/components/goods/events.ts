/** What a card showed of the goods that it opens. */
export interface Glimpse {
  picture?: string | null
  name?: string
}

declare module '@/platform/page/events' {
  interface ChannelEvents {
    glimpse: Glimpse
  }
}
