import type { Spec } from '@/api/goods/front/goods'
import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Item of the points mall (积分商城) in lists and cards. */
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
  /** Money per piece, in addition to the points. */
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

/** With a `keyword`, `goodsName` is HTML that marks the keyword. */
export const integralMallGoodsList = get('v3/integral/front/integral/mall/goodsList')<
  Paging & { keyword?: string; labelId?: Id },
  Listing<IntegralGoods>
>

export const integralMallLabelList = get('v3/integral/front/integral/mall/labelList')<
  { labelId: Id },
  Listing<IntegralSubLabel>
>

export interface IntegralProduct {
  integralProductId: Id
  integralPrice: Amount
  cashPrice: Amount
  marketPrice?: Amount | null
  productStock?: number | null
  specValues?: string | null
  goodsPics?: string[] | null
}

export interface IntegralChoice {
  integralGoodsId: Id
  defaultProduct: IntegralProduct
  specs?: Spec[] | null
}

export interface IntegralGoodsDetail extends IntegralChoice {
  goodsName: string
  goodsBrief?: string
  /** HTML with escaped tags. */
  goodsDetails?: string | null
  goodsVideo?: string | null
  sales: number
  /** 3: available. */
  state: number
  shareLink?: string
  shareImage?: string
}

export const integralMallDetails = get('v3/integral/front/integral/mall/details')<
  { integralProductId: Id },
  IntegralGoodsDetail
>

export const integralMallProductInfo = get('v3/integral/front/integral/mall/productInfo')<
  { integralGoodsId: Id; specValueIds: string },
  IntegralChoice
>
