export interface SellerMessage {
  receiveId: number
  storeId: number
  msgContent: string
  msgSendTime: string
  /** 0 unread, 1 read. */
  msgState: 0 | 1
  /** A `Link` as JSON. */
  msgLinkInfo: string
}

declare module '../../../world' {
  interface World {
    /** Newest first. */
    sellerMessages: SellerMessage[]
  }
}
