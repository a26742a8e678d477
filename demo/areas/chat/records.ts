import type { TextFamily } from '@/api/helpdesk/seller/texts'

/** The user who serves at the platform. No member and no vendor has this id, so an id alone names a party. */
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

/** A member with a shop or the platform, or a shop with the platform. */
export interface Talk {
  client: number
  server: number
  /** Oldest first. */
  messages: Message[]
  /** The member has opened it before. */
  visited: boolean
  /** From the member's list, until the next message. */
  removed: boolean
}

export interface ChatText {
  id: number
  /** 0 for the platform's own. */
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
    /** The sound switch by shop; on until it is set. */
    chatSounds: Record<number, number>
  }
}
