import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** One goods of the points mall, as lists and cards carry it. */
export interface IntegralGoods {
  goodsId?: Id
  productId?: Id
  defaultProductId?: Id
  goodsName: string
  goodsBrief?: string
  mainImage?: string
  goodsImage?: string
  marketPrice?: Amount | null
  /** Points per piece. */
  integralPrice?: Amount | null
  /** Money per piece, beside the points. */
  cashPrice?: Amount | null
}

export interface IntegralSubLabel {
  labelId: Id
  labelName: string
  image?: string
}

export interface IntegralLabel {
  labelId: Id
  labelName: string
  children?: IntegralSubLabel[] | null
  /** JSON of the label's banners. */
  data?: string | null
  goodsList?: IntegralGoods[] | null
}

export const integralMallList = get('v3/integral/front/integral/mall/list')<
  { labelId?: Id } | void,
  { list: IntegralLabel[] }
>

export const integralMallRecommendList = get('v3/integral/front/integral/mall/recommendList')<
  Paging,
  Listing<IntegralGoods>
>
