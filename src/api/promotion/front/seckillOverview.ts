/*
 * Reads a shop's seckill goods page by page: the caller sends `storeId` and `current`, and each
 * row adds seckill price and stock fields to the timed goods that it extends.
 */
import { get } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { TimedGoods } from './bargainGoods'

export interface OverviewGoods extends TimedGoods {
  seckillPrice: Amount
  upperLimit?: number
  buyQuantity?: number
  remainingStock?: number
  seckillStock?: number
  /** Share of the stock that is sold, such as "40%". */
  secKillProgress?: string
  frontStatus?: number
}

export const seckillStoreGoodsOverview = get('v3/promotion/front/seckill/storeGoodsOverview')<
  { current: number; storeId: Id },
  Listing<OverviewGoods>
>
