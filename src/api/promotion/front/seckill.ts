import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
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
  usualPrice?: Amount | null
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
  upperLimit?: number | null
  productStock?: number | null
  seckillStock?: number | null
}

export const seckillDetail = get('v3/promotion/front/seckill/detail')<Record<string, unknown>, SeckillDetail>

export const seckillGetStock = get('v3/promotion/front/seckill/getStock')<
  Record<string, unknown>,
  { stock?: number } | null
>

export const seckillIsRemind = post('v3/promotion/front/seckill/isRemind')<{ key?: string; stageProductId?: Id }>

export const seckillGetIndexSeckillInfo = get('v3/promotion/front/seckill/getIndexSeckillInfo')<
  { seckillId: Id },
  IndexSeckill | null
>

export const seckillRandomGoodsList = get('v3/promotion/front/seckill/randomGoodsList')<
  { seckillId: Id },
  { list?: object[] } | null
>

export interface SeckillStage {
  stageId: Id
  /** 1 coming, 2 running, 3 over. */
  state: number
  endTime: string
  /** Both as they are shown. */
  time: string
  day: string
}

export interface SeckillRow {
  goodsId: Id
  productId: Id
  promotionId: Id
  promotionType: number
  stageProductId: Id
  goodsName: string
  mainImage: string
  seckillPrice: Amount
  productPrice: Amount
  /** As for a stage. */
  state: number
  /** The sold share, such as "40%". */
  secKillProgress: string
  seckillStock?: number | null
  productStock?: number | null
  buyQuantity: number
  isRemind?: boolean | number
}

export const seckillListStoreGoods = get('v3/promotion/front/seckill/listStoreGoods')<
  { storeId: Id; seckillId?: Id; pageSize?: number; productId?: Id },
  { list?: SeckillRow[] } | null
>
/** `banner` is a JSON text. */
export const seckillBanner = get('v3/promotion/front/seckill/banner')<
  { seckillId?: Id },
  { banner?: string | null; seckillName?: string }
>
export const seckillGetSeckillLabel = get('v3/promotion/front/seckill/getSeckillLabel')<
  { seckillId?: Id },
  { list?: { labelId: Id; labelName: string }[] | null }
>
export const seckillGetSeckillStage = get('v3/promotion/front/seckill/getSeckillStage')<
  { seckillId?: Id; stageId?: Id },
  { list?: SeckillStage[] | null }
>
export const seckillGoodsList = get('v3/promotion/front/seckill/goodsList')<
  { current: number; labelId: Id; stageId: Id; seckillId?: Id; productId?: Id },
  Listing<SeckillRow>
>
