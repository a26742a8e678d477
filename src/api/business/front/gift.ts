import { get } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { OrderGift, OrderProduct } from './orderInfo'

/** A row in the lists of sent and received gifts. */
export interface GiftListRow extends OrderGift {
  orderSn: string
  storeId: Id
  storeName: string
  orderState: number
  giftStateValue?: string
  orderAmount: Amount
  orderProductListVOList: OrderProduct[]
  /** Seconds left to accept the gift, and seconds left to redeem it (兑换) by giving an address. */
  giftCollectionLeaveTime?: number
  giftRedemptionLeaveTime?: number
  evaluateState: number
  isVirtualGoods: number
}

export interface ReceivedGift {
  giftId: Id
  orderSn: string
  memberName?: string
  memberAvatar?: string
  blessingNotes?: string | null
  coverPath?: string
  /** Seconds left to redeem the gift (兑换) by giving an address. */
  remainExchangeTime?: number
  productVOList?: { mainImage: string; goodsName: string; specValues?: string | null; productNum: number }[] | null
}

/** `data` if `giftUpdateAddress` is refused with state 267: regions that the goods are not delivered to. */
export interface NotServed {
  forbidProvinceInfo?: { provinceName: string; cityName: string }[] | null
}

export const giftList = get('v3/business/front/gift/list')<{ current: number; state: number }, Listing<GiftListRow>>
export const giftGetGift = get('v3/business/front/gift/getGift')<{ orderGiftId: Id }, ReceivedGift>
/** Redeems a gift (兑换): the receiver chooses the delivery address. Changes data although it is a GET. */
export const giftUpdateAddress = get('v3/business/front/gift/updateAddress')<{
  giftId: Id
  addressId: Id
  orderSn: string
  showAddress: 0 | 1
}>
