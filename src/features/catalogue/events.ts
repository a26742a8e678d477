export {}

declare module '@/platform/page/events' {
  interface BusEvents {
    /** The goods at this place of the list was collected, or no longer. */
    uploadCollect: { index: number | string; state: boolean }
  }
  interface Exposed {
    input_val: string
    keyword: string
  }
}
