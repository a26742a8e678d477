export {}

declare module '@/platform/page/events' {
  interface BusEvents {
    /** A work was opened from the card at this position. */
    updateView: number | string
    /** That work is now liked, or no longer. */
    updateLike: boolean
  }
}
