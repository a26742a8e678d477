export {}

declare module '@/platform/page/events' {
  interface Exposed {
    /** Clears the filter and reloads the list, after a unit member was added or removed. */
    resetSearch(): unknown
  }
}
