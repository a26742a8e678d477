export {}

declare module '@/platform/page/events' {
  interface Exposed {
    /** Loads the shop's carriers anew. */
    getWlgsData(): unknown
  }
}
