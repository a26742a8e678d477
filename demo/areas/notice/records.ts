/** Target of a notice or message: its `type`, and the ids that the target page needs. */
export type Link = { type: string } & Record<string, string | number>

export interface Notice {
  receiveId: number
  memberId: number
  tplTypeCode: 'system_news' | 'order_news' | 'assets_news' | 'appointment_news' | 'after_sale_news'
  /** The title. */
  tplName: string
  msgContent: string
  msgSendTime: string
  /** 0 unread, 1 read. */
  msgState: 0 | 1
  /** A `Link` as JSON. */
  msgLinkInfo: string
}

declare module '../../world' {
  interface World {
    /** Newest first. */
    notices: Notice[]
    /** Templates that members have switched off. */
    mutedNotices: { memberId: number; tplCode: string }[]
  }
}
