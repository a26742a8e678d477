export {}

declare module '@/platform/page/events' {
  interface Exposed {
    isBindMobile: boolean
    getMmeberInfo(): unknown
  }
}
