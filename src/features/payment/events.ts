export {}

declare module '@/platform/page/events' {
  interface ChannelEvents {
    /** The markup that a bank's web page is to show. */
    document: string
  }
}
