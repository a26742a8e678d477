export {}

declare module '@/platform/page/events' {
  interface Exposed {
    /** A coupon was received on the page above. */
    getCouponList(): unknown
  }
}
