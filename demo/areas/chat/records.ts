import type { TextFamily } from '@/api/helpdesk/seller/texts'

/** Chat id of the platform's customer service. No member and no shop has the same id. */
export const SERVICE = 900

export interface Message {
  msgId: number
  from: number
  msgType: string
  content: Record<string, unknown>
  addTime: string
  isRead: boolean
  confirmState?: number
}

/** A conversation: of a member with a shop or the platform, or of a shop with the platform. */
export interface Talk {
  client: number
  server: number
  /** Oldest first. */
  messages: Message[]
  /** Whether the member has opened the conversation before. */
  visited: boolean
  /** Removed from the member's list until the next message. */
  removed: boolean
}

export interface ChatText {
  id: number
  /** 0 for texts of the platform. */
  storeId: number
  family: TextFamily
  msgContent: string
  msgReply: string
  isShow: number
  sort: number
}

declare module '../../world' {
  interface World {
    talks: Talk[]
    chatTexts: ChatText[]
    /** Whether new messages play a sound, by shop. It is on by default. */
    chatSounds: Record<number, number>
  }
}
