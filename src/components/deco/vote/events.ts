export {}

declare module '@/platform/page/events' {
  interface BusEvents {
    /** A vote was cast, or its outcome is unknown. Rankings on covered pages are outdated. */
    voteCast: void
  }
}
