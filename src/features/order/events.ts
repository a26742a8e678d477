export {}

declare module '@/platform/page/events' {
  interface Exposed {
    /** Loads the page's list anew. */
    loadData(): unknown
    getOrderDetail(): unknown
  }
}
