/*
 * Declares the GET calls for goods rankings. A `categoryId` from `rankCategoryList` selects the
 * rankings in `rankList`, and the `rankId` of a ranking then leads to its goods or to more
 * rankings.
 */
import { get } from '@/api/call'
import type { Pagination } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { RankInfo } from './goods'

export interface RankedGoods {
  productId: Id
  goodsId: Id
  goodsImage?: string
  goodsName: string
  productPrice: Amount
  saleNum: Amount
  rankReason?: string | null
}

export interface RankType {
  typeId: Id
  typeName: string
}

export const rankCategoryList = get('v3/goods/front/goods/rank/categoryList')<
  void,
  { categoryId: Id; categoryName: string }[]
>
/**
 * `typeId` can be left out, which leaves `categoryId` as the only filter. Each part of the
 * response can be missing, `pagination` too.
 */
export const rankList = get('v3/goods/front/goods/rank/list')<
  { current: number; pageSize: number; categoryId: Id; typeId?: Id },
  { typeList?: RankType[] | null; rankList?: RankInfo[] | null; pagination?: Pagination }
>
export const rankDetail = get('v3/goods/front/goods/rank/detail')<
  { rankId: Id },
  { rankName: string; backgroundImage?: string | null; categoryId: Id; goodsList?: RankedGoods[] | null }
>
export const rankMoreRankRecommend = get('v3/goods/front/goods/rank/moreRankRecommend')<{ rankId: Id }, RankInfo[]>
