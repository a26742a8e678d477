import { get, post } from '@/api/call'
import type { Amount, Id } from '@/utils/types'

/** The seckill of a decorated page's block. */
export interface IndexSeckill {
  /** "0": not started. */
  state: string
  startTime?: string
  endTime?: string
  randomSeckillGoodsList?: object[] | null
}

/** A seckill, or an ordinary activity price in the same shape. */
export interface SeckillDetail {
  /** 1 announced, 2 running. */
  state: number
  seckillPrice: Amount
  /** Set for an ordinary activity price. */
  usualPrice?: Amount
  productPrice: Amount
  startTime?: string
  endTime?: string
  /** Seconds. */
  distanceEndTime?: number
  isRemind?: boolean | number
  /** The product within its time slot. */
  stageProductId?: Id
  productId?: Id | null
  /** Most pieces one member may buy; 0 for no limit. */
  upperLimit?: number
  productStock?: number
  seckillStock?: number
}

export const seckillDetail = get('v3/promotion/front/seckill/detail')<Record<string, unknown>, SeckillDetail>

export const seckillGetStock = get('v3/promotion/front/seckill/getStock')<
  Record<string, unknown>,
  { stock?: number } | null
>

export const seckillIsRemind = post('v3/promotion/front/seckill/isRemind')<{ key: string; stageProductId?: Id }>

export const seckillGetIndexSeckillInfo = get('v3/promotion/front/seckill/getIndexSeckillInfo')<
  { seckillId: Id },
  IndexSeckill | null
>

export const seckillRandomGoodsList = get('v3/promotion/front/seckill/randomGoodsList')<
  { seckillId: Id },
  { list?: object[] } | null
>

export const seckillListStoreGoods = get('v3/promotion/front/seckill/listStoreGoods')<
  { seckillId: Id; storeId: Id; pageSize: number },
  { list?: object[] } | null
>
