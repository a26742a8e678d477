export {}

declare module '@/platform/page/events' {
  interface ChannelEvents {
    /** Name of the conversation's shop, which the message centre sends to the chat page. */
    shopName: string
  }
  interface Exposed {
    /** Whether a message or picture of this chat page is still being sent. */
    isSending(): boolean
  }
}
