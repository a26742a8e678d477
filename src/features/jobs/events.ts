export {}

declare module '@/platform/page/events' {
  interface ChannelEvents {
    /** Why a job was not paid; a link could write anything into the page's address. */
    payFailure: string
  }
}
