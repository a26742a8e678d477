/** A red packet won in a shop's activity, or one platform coin; pays for goods in red-packet shopping. */
export interface RedPacket {
  redPacketId: number
  memberId: number
  /** 1 cash of one shop, 2 one piece of a product, 3 a platform coin. */
  redPacketType: 1 | 2 | 3
  title: string
  storeId: number
  productId: number
  amount: number
  availableAmount: number
  validStartTime: string
  validEndTime: string
}

export interface BalanceLog {
  logId: number
  memberId: number
  /** One of `BALANCE`. */
  type: number
  /** 1 income, 2 expense. */
  state: 1 | 2
  /** Without sign. */
  changeValue: number
  freezeValue: number
  description: string
  createTime: string
  /** Of money that is valid for a while only. */
  expireTime: string
}

declare module '../../world' {
  interface World {
    redPackets: RedPacket[]
    /** Newest first. */
    balanceLogs: BalanceLog[]
  }
}
