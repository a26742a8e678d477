export {}

declare module '@/platform/page/events' {
  interface ChannelEvents {
    /** Of the shop that a conversation is with, as its row in the message centre has it. */
    shopName: string
  }
  interface Exposed {
    /** Whether something that was said here is still on its way. */
    isSending(): boolean
  }
}
