/*
 * Lets a seller find seckills, sign goods up for one and follow the result. `seckillId` leads from
 * the lists to the detail and the stages; a stage and a label then go into `JoinBody` with the
 * goods. After signing up, the joined stages and the goods list show what became of them, filtered
 * by stage and audit state.
 */
import { get, postJson } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { Label, Sku } from './activity'

export interface SeckillActivity {
  seckillId: Id
  seckillName: string
  /** JSON list of pictures, each with its `imgUrl`. */
  banner?: string | null
  startTime: string
  endTime: string
  joinStartTime: string
  joinEndTime: string
  joinState?: boolean
}

export interface SeckillStage {
  stageId: Id
  stageName: string
  startTime: string
  endTime: string
}

/**
 * Terms for one variant. `JoinBody` sends them with a `productId`, and `JoinedGoods` returns them
 * merged with the variant's own fields.
 */
export interface SeckillPrices {
  seckillPrice: Amount
  seckillStock: Amount
  upperLimit: Amount
}

export interface JoinedGoods {
  goodsName: string
  mainImage: string
  stateValue: string
  /** 0 available (上架), 1 removed from the shop (下架), 2 returned to the seller (退回). */
  status: number
  labelName: string
  endTime: string
  /**
   * `productStock` from `Sku` and `seckillStock` stand side by side here and are different
   * numbers; do not use one for the other.
   */
  productVOList?: (Sku & SeckillPrices)[] | null
}

export interface JoinBody {
  banner: string
  bannerPic: string
  seckillName: string
  stageId: Id
  labelId: Id
  /** Same value as `activityTime`. Missing if `activityTime` is empty. */
  endTime?: string
  joinStartTime: string
  joinEndTime: string
  activityTime: string
  /**
   * Grouped by item, then by variant: one item with two variants is a single entry with two rows
   * in `productInfoList`, each with its own price, stock and limit.
   */
  goodsInfoList: { goodsId: Id; productInfoList: (SeckillPrices & { productId: Id })[] }[]
  seckillId: Id
}

type Named = { seckillId: Id }
type Searched = Paging & { seckillName?: string }

export const sellerSeckillList = get('v3/promotion/seller/mobile/seckill/list')<Searched, Listing<SeckillActivity>>
/**
 * Shares its question and row types with `sellerSeckillList`, so the compiler cannot tell when the
 * two are mixed up.
 */
export const joinSeckillList = get('v3/promotion/seller/mobile/joinSeckill/list')<Searched, Listing<SeckillActivity>>
export const seckillDatail = get('/v3/promotion/seller/mobile/seckill/datail')<Named, SeckillActivity>
export const seckillStageList = get('v3/promotion/seller/seckillStage/list')<
  Named & { pageSize: number },
  Listing<SeckillStage>
>
/**
 * Answers with a bare `list` that may be missing, unlike the `Listing` of `seckillStageList`, so
 * the two answers are not interchangeable.
 */
export const seckillStageListJoined = get('v3/promotion/seller/mobile/seckillStage/listJoined')<
  Named,
  { list?: SeckillStage[] }
>
export const seckillLabelList = get('v3/promotion/seller/mobile/seckillLabel/list')<
  { pageSize: number },
  Listing<Label>
>
export const joinSeckill = postJson('v3/promotion/seller/mobile/seckill/joinSeckill')<JoinBody>
/** `state`: 1 waiting, 2 passed, 3 refused. */
export const joinSeckillGoodsList = get('v3/promotion/seller/mobile/joinSeckill/goodsList')<
  Named & { stageId: Id; state: number },
  { list?: JoinedGoods[] }
>
