/** Won in the shops' activities; pays for goods in red-packet shopping. */
export interface RedPacket {
  redPacketId: number
  memberId: number
  /** 1 cash of one shop, 2 one piece of a product, 3 platform coins. */
  redPacketType: 1 | 2 | 3
  storeId: number
  productId: number
  amount: number
  availableAmount: number
  validStartTime: string
  validEndTime: string
}

declare module '../../world' {
  interface World {
    redPackets: RedPacket[]
  }
}
