export {}

declare module '@/platform/page/events' {
  interface BusEvents {
    /** A vote was cast, or may have been: rankings on covered pages are out of date. */
    voteCast: void
  }
}
