export {}

declare module '@/platform/page/events' {
  interface Exposed {
    /** A unit member was bound or unbound. */
    resetSearch(): unknown
  }
}
