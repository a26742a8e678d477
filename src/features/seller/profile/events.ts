export {}

declare module '@/platform/page/events' {
  interface ChannelEvents {
    /** A form has saved what the list below it shows. */
    reload: void
  }
}
