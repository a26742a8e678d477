import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Seckill (秒杀) in a block of a decorated page. */
export interface IndexSeckill {
  /** "0": not started. */
  state: string
  startTime?: string
  endTime?: string
  randomSeckillGoodsList?: object[] | null
}

/** Seckill of a product. The app also uses this type for an ordinary activity price (普通活动). */
export interface SeckillDetail {
  /** 1 announced, 2 running. */
  state: number
  seckillPrice: Amount
  /** Set only for an ordinary activity price (普通活动). */
  usualPrice?: Amount | null
  productPrice: Amount
  startTime?: string
  endTime?: string
  /** Seconds until the start, or until the end once the seckill runs. */
  distanceEndTime?: number
  isRemind?: boolean | number
  /** Id of the product in its time slot. Reminders use this id. */
  stageProductId?: Id
  productId?: Id | null
  /** Maximum quantity per member; 0 for no limit. */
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
  /** Texts to show, such as "10:00" and "05-01". */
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
  /** 1 coming, 2 running, 3 over. */
  state: number
  /** Share of the stock that is sold, such as "40%". */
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
/** `banner` is a JSON list of pictures with links. */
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
