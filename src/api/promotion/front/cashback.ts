import { get } from '@/api/call'
import type { ShelfGoods } from '@/api/goods/front/goods'
import type { StoreInfo } from '@/api/seller/front/store'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export const cashbackProductCashInfo = get('v3/promotion/front/cashback/productCashInfo')<
  { promotionId?: string; productId?: Id; number?: number; payAmount?: Amount },
  { finalAmount: Amount; spreaderAmount: Amount }
>

export interface FreeQueueData {
  activityName: string
  banner?: string
  /** HTML. */
  activityRule?: string
  startTime?: string
  endTime?: string
  /** 2: the activity lists shops; otherwise goods. */
  activityType?: Id
  totalCashbackAmount?: Amount
  /** Rewards that the member still waits for, and rewards already received. */
  memberCashbackAmount?: Amount
  memberReceiveAmount?: Amount
}

export interface QueueRow {
  /** 0: this place in the queue has no order yet (待下单). */
  isPay: Id
  memberName?: string
  amount?: Amount
  receiveTime?: string | null
  addTime?: string
}

type OfActivity = { promotionId: Id }
type OfQueue = { cashbackId: Id; goodsId?: Id }

export const cashbackIndex = get('v3/promotion/front/cashback/index')<OfActivity & { goodsId?: Id }, FreeQueueData>

export const cashbackGoodsList = get('v3/promotion/front/cashback/goodsList')<Paging & OfActivity, Listing<ShelfGoods>>

export const cashbackStoreList = get('v3/promotion/front/cashback/storeList')<Paging & OfActivity, Listing<StoreInfo>>

export const cashbackShareWechat = get('v3/promotion/front/cashback/share/wechat')<
  OfActivity,
  { title: string; subtitle: string; image: string }
>

export const cashbackSharePoster = get('v3/promotion/front/cashback/share/poster')<
  OfActivity & { shareUrl: string; source: string },
  { fileUrl: string }
>

/** Returns the first hundred places of the queue, in the order in which they are rewarded. */
export const cashbackRank100 = get('v3/promotion/front/cashback/rank100')<OfQueue, { list: QueueRow[] | null }>

export const cashbackNewList = get('v3/promotion/front/cashback/newList')<OfQueue, { list: QueueRow[] | null }>
