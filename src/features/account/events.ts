export {}

declare module '@/platform/page/events' {
  interface Exposed {
    isBindMobile: boolean
    updateMemInfo(field: string, value: string): void
  }

  interface ChannelEvents {
    /** The value to edit, if it must not appear in the editor's address. */
    memberFieldValue: string
  }
}
