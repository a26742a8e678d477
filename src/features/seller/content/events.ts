export {}

declare module '@/platform/page/events' {
  interface BusEvents {
    /** A seller's list below has changed. */
    refresh: { refresh: boolean }
  }
}
