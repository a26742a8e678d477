export {}

declare module '@/platform/page/events' {
  interface BusEvents {
    /** The member has followed or unfollowed the shop at this index of the search results. */
    uploadCollect: { index: number | string; state: boolean }
  }
  interface Exposed {
    input_val: string
    keyword: string
  }
}
