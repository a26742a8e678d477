export {}

declare module '@/platform/page/events' {
  interface ChannelEvents {
    /** Why the payment of a job failed. Not part of the page's address, where a forged link could put any text. */
    payFailure: string
  }
}
