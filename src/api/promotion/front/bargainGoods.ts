import { get } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export const bargainGoodsGetLimitNum = get('v3/promotion/front/bargainGoods/getLimitNum')<
  { productId: Id; bargainGoodsId: string },
  { limitNum?: number | string } | null
>

/** Goods that a shop sells at a lower price for a limited time. */
export interface TimedGoods {
  productId: Id
  goodsId: Id
  promotionId?: Id
  promotionType?: Id
  goodsName: string
  mainImage: string
  productPrice: Amount
  productStock?: number
  /** State of the promotion: 1 upcoming, 2 running, 3 over. */
  state: Id
  startTime?: string
  endTime?: string
}

export interface BargainGoods extends TimedGoods {
  id?: Id
  bargainGoodsId?: Id
  marketPrice?: Amount | null
  limitNum?: number
  /** State of these goods, with the same codes as `state`. */
  status: Id
}

/** `bargainType`: 1 special price, 2 discount. */
export const bargainGoodsList = get('v3/promotion/front/bargainGoods/list')<
  { current: number; storeId: Id; bargainType: Id },
  Listing<BargainGoods>
>
