export {}

declare module '@/platform/page/events' {
  interface BusEvents {
    /** A payment has ended after its page was left: whoever shows orders asks again. */
    latePayment: void
  }
}
