import { get } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { GiftListRow } from './gift'

/** The freight that is still due for a gift order. */
export interface GiftFee {
  expressFee: Amount
  giftId: Id
  /** Earlier payments for the order. */
  orderPayVOList?: { payAmount: Amount; paymentName: string; callbackTime: string }[] | null
}

/** Cancels a paid gift order and refunds it. */
export const orderGiftCancelOrder = get('v3/business/front/orderGift/cancelOrder')<{ orderSn: string }>

/** Takes a gift back from the friend to whom it was sent. */
export const orderGiftCancelGift = get('v3/business/front/orderGift/cancelGift')<{ orderGiftId?: Id }>

export const orderGiftGetExpressFee = get('v3/business/front/orderGift/getExpressFee')<{ orderSn: string }, GiftFee>

/** Puts the goods of an earlier gift into the gift basket (礼品篮). `insertCartNum`: number of products added. */
export const orderGiftGiveAgain = get('v3/business/front/orderGift/giveAgain')<
  { orderSn: string },
  { insertCartNum?: number } | null
>

export const orderGiftList = get('v3/business/front/orderGift/list')<
  { current: number; state: number },
  Listing<GiftListRow>
>
/** `remainExchangeTime`: despite its name, the seconds left to accept the gift (领取), not to redeem it (兑换). */
export const orderGiftGetGiftCover = get('v3/business/front/orderGift/getGiftCover')<
  { orderGiftId: Id },
  { blessingNotes?: string | null; remainExchangeTime?: number | null }
>
/** Accepts a gift (领取). `createTime` comes from the giver's link. Changes data although it is a GET. */
export const orderGiftOpenGift = get('v3/business/front/orderGift/openGift')<{ orderGiftId: Id; createTime: string }>
