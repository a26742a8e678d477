import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Value of the member's red packets from one shop. */
export interface PacketSummary {
  storeId: Id
  storeName: string
  storeLogo?: string | null
  cashAmount?: Amount | null
  productAmount?: Amount | null
}

export interface Packet {
  activityId: Id
  /** 1 cash, 2 goods. */
  redPacketType: number
  amount: Amount
  usageTimeText: string
  /** Daily time window in which the packet can be used, such as "17:00" to "20:00". */
  usageStartTime: string
  usageEndTime: string
  validStartTime: string
  validEndTime: string
  remainSeconds?: number | null
}

export interface CashPacket extends Packet {
  applicableProductDesc: string
}

export interface GoodsPacket extends Packet {
  goodsId: Id
  productId: Id
  /** Quantity to order with the packet. */
  currentSpecNum: number
  /** Quantity to show on the card. */
  productQuantity: number
  goodsName: string
  productImage?: string | null
  storeName: string
  specValues?: string | null
  unitAmount: Amount
}

export interface ShopPackets {
  storeName?: string
  storeLogo?: string | null
  cashCount?: number | null
  productCount?: number | null
  cashDetails?: CashPacket[] | null
  productList?: GoodsPacket[] | null
}

export interface PacketFlow {
  redPacketName: string
  amount: Amount
  storeName: string
  quantity?: number
  flowTime: string
  /** 1 received, 2 used, 3 expired. */
  flowType: number
}

export const adRedPacketStoreSummary = get('v3/promotion/front/adRedPacket/storeSummary')<
  Paging,
  Listing<PacketSummary>
>

export const adRedPacketList = get('v3/promotion/front/adRedPacket/list')<
  Paging & { redPacketType: number; storeId: Id },
  ShopPackets
>

export const adRedPacketCheckUsageTime = get('v3/promotion/front/adRedPacket/checkUsageTime')<
  { activityId: Id },
  { canUse: boolean }
>

export const adRedPacketFlow = get('v3/promotion/front/adRedPacket/flow')<
  Paging & { redPacketType: number; storeId?: Id },
  Listing<PacketFlow>
>
