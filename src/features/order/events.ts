/**
 * Adds `getOrderDetail()` to the `Exposed` interface of the page events by declaration merging.
 */
export {}

declare module '@/platform/page/events' {
  interface Exposed {
    getOrderDetail(): unknown
  }
}
