import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Item in a list, with the fields that the shared goods cards use. */
export interface GoodsInfo {
  goodsId: Id
  /** Product that the card opens or adds to the cart. If missing, `defaultProductId` is used. */
  productId?: Id
  defaultProductId?: Id
  goodsName: string
  mainImage?: string
  goodsImage?: string
  goodsPic?: string
  goodsPrice?: Amount | null
  productPrice?: Amount | null
  marketPrice?: Amount | null
  actualSales?: Amount | null
  saleNum?: Amount | null
  storeId?: Id
  storeName?: string
  /** Union shop (对口帮扶馆) that offers the goods. */
  unionStoreId?: Id
  recommendType?: Id
  /** 3 display only, 4 paid at the shop, else ordinary goods. */
  isVirtualGoods?: Id
  state?: Id | null
}

export interface RankInfo {
  rankId: Id
  rankName: string
  goodsList?:
    { productId: Id; goodsId: Id; goodsImage?: string; goodsName: string; productPrice?: Amount | null }[] | null
}

/** Item that promoters (推手) share. */
export interface SpreaderGoods {
  productId: Id
  promotionType?: Id
  promotionId?: Id
  spreaderGoodsId?: Id
  goodsImage?: string
  productImage?: string
  goodsName: string
  goodsBrief?: string
  productPrice?: Amount | null
}

/** Variant of an item (SKU), such as "red, size L". */
export interface Product {
  productId: Id
  productPrice: Amount
  marketPrice?: Amount | null
  /** 0: sold out. */
  productStock: number
  promotionId?: Id | null
  /** 102 pin group (拼团), 103 presale, 104 seckill, 105 ladder group, 106 activity price (普通活动), 602 cash-back queue. */
  promotionType?: Id | null
  goodsPics?: string[] | null
  /** The chosen specification values as one string. */
  getSpecValues?: string | null
  getSpecValueIds?: string | null
  /** Promoter's commission. Only included if the request has `spreaderGoodsId`. */
  commission?: Amount | null
}

export interface SpecValue {
  specValueId: Id
  specValue: string
  image?: string | null
  /** "1" chosen, "3" not available. */
  checkState?: string | null
}

export interface Spec {
  specId: Id
  specName: string
  specValueList: SpecValue[]
}

export interface BookableDay {
  useDate: string
  periodPrice?: Amount | null
}

export interface PresetStay {
  useDateStart: string
  useDateEnd: string
}

/** Fields that the goods detail and the response to a specification choice share. */
export interface ProductAnswer {
  defaultProduct: Product
  specs?: Spec[] | null
  deliverInfo?: { expressFee?: Amount | null } | null
  shareLink?: string
  productPeriodList?: BookableDay[] | null
  defaultProductPeriod?: PresetStay | null
}

export interface GoodsData extends ProductAnswer {
  goodsId: Id
  goodsName: string
  goodsBrief?: string | null
  /** 3: available in the shop. */
  state: number
  sales?: number | null
  /** True if the goods are in the member's collection (收藏). */
  followGoods?: boolean
  shareImage?: string
  goodsVideo?: string | null
  brandName?: string | null
  goodsParameterList?: { parameterName: string; parameterValue: string }[] | null
  topTemplateContent?: string | null
  goodsDetails?: string | null
  bottomTemplateContent?: string | null
  /** 2: the description consists of the pictures in `detailsImgs`. */
  detailsType?: number
  /** Pictures of the description, as a list or as a JSON string. */
  detailsImgs?: string | { img: string }[] | null
  /** 1 physical, 2 virtual, 3 display only, 4 paid at the shop, 5 booking. */
  isVirtualGoods?: number
  displaySlogan?: string | null
  serviceLabels?: { labelName: string; description: string }[] | null
  forbidCityName?: string | null
  forbidProvinceInfoList?: { provinceName: string; cityName: string }[] | null
  areaInfo?: string | null
  address?: string | null
  storeInf?: GoodsStore | null
  /** Union shop (对口帮扶馆) that offers the goods. If there is none, `storeId` is 0. */
  unionStoreInf?: { storeId: Id; storeName?: string; storeLogo?: string } | null
}

export interface GoodsStore {
  storeId: Id
  storeName: string
  storeLogo?: string
  /** 1: run by the platform. */
  isOwnStore?: number
  followNumber?: number | null
  descriptionScore?: Amount | null
  serviceScore?: Amount | null
  deliverScore?: Amount | null
}

export interface GoodsComment {
  memberAvatar?: string
  memberName: string
  /** 1 to 5. */
  score: number
  content?: string | null
  createTime: string
  specValues?: string | null
  images?: string[] | null
  replyContent?: string | null
}

/** One page of reviews, with the number of reviews of each kind. */
export interface GoodsComments extends Listing<GoodsComment> {
  commentsCount?: number
  /** Share of good reviews, such as "98%". */
  highPercent?: string
  hasPicCount?: number
  highCount?: number
  middleCount?: number
  lowCount?: number
}

export interface FullDiscount {
  promotionName: string
  /** Numbers in angle brackets are highlighted, such as "满<100>元减<10>元". */
  descriptionList?: string[] | null
}

/** Item in search results. */
export interface ListedGoods extends GoodsInfo {
  /** HTML, because the keyword may be marked. */
  goodsName: string
  goodsBrief?: string
  /** `finalPrice`: price after the best coupon. */
  goodsCouponVO?: { finalPrice?: Amount | null } | null
  goodsRank?: string
  productStock?: number
  rankId?: Id
  activityList?: { promotionType: Id; promotionName: string }[] | null
}

/** Item in the lists of a shop's page. */
export interface ShelfGoods extends GoodsInfo {
  goodsBrief?: string
  virtualSales?: Amount | null
  /** `color`: start and end of the label's gradient. */
  activityList?: { promotionName?: string; name?: string; color?: string[] | null }[] | null
}

/** Goods that a shop started to offer on the same day. */
export interface NewGoodsGroup {
  onLineTime: string
  goodsVOList: ShelfGoods[] | null
}

export const goodsNewGoods = get('v3/goods/front/goods/newGoods')<
  Paging & { storeId: Id; keyword?: string },
  Listing<NewGoodsGroup>
>

export const goodsRecommendList = get('v3/goods/front/goods/recommendList')<
  Partial<Paging> & { queryType: string; productId?: Id },
  Listing<GoodsInfo>
>

export const goodsSelectList = get('v1/front/goods/selectList')<
  Paging & { queryType: string; queryDetail: string },
  Listing<GoodsInfo>
>

export const goodsGoodsList = get('v3/goods/front/goods/goodsList')<Record<string, unknown>, Listing<ListedGoods>>

/** Loads goods that an anchor (主播) can show in a live stream. `goodsName` is HTML that marks the keyword. */
export const goodsLiveGoodsList = get('v3/goods/front/goods/liveGoodsList')<
  Paging & { storeId: Id; keyword: string },
  Listing<ListedGoods>
>

/** Loads `isVirtualGoods` of several goods. `goodsIds` are joined by ",". */
export const goodsSearchHomeGoodsList = post('v3/goods/front/goods/searchHomeGoodsList')<
  { goodsIds: string },
  Pick<GoodsInfo, 'goodsId' | 'isVirtualGoods'>[] | null
>

export const goodsDetails2 = get('v3/goods/front/goods/details2')<Record<string, unknown>, GoodsData>

/** Loads the goods detail for the promoters' zone (推手). */
export const goodsDetails = get('v3/goods/front/goods/details')<Record<string, unknown>, GoodsData>

export const goodsProductInfo = get('v3/goods/front/goods/productInfo')<Record<string, unknown>, ProductAnswer>

/** Loads reviews. `type`: "hasPic", "high", "middle" or "low"; empty for all. */
export const goodsComment = get('v3/goods/front/goods/comment')<
  Partial<Paging> & { productId: Id; type?: string },
  GoodsComments
>

/** Loads the full-discount activities (满优惠) of a product. */
export const goodsActivityList = get('v3/goods/front/goods/activityList')<{ productId: Id }, FullDiscount[] | null>

/** Calculates the freight of a product to a city, in yuan. */
export const goodsCalculateExpress = get('v3/goods/front/goods/calculateExpress')<
  { cityCode: Id; productId: Id },
  number | string
>

/** Place of an item in one ranking. */
export interface RankPlace {
  rankId: Id
  typeName: string
  rankName: string
  goodsRank: Id
}

export const goodsRankList = get('v3/goods/front/goods/rankList')<{ goodsId: Id }, RankPlace[] | null>

export interface Brand {
  brandId: Id
  brandName: string
  imageUrl?: string | null
  brandDesc?: string | null
}

export interface BrandGroup {
  brandInitial: string
  goodsBrandInfoList?: Brand[] | null
}

export const goodsGoodsBrandList = get('v3/goods/front/goods/goodsBrandList')<Paging, Listing<BrandGroup>>

/** Price and stock of a product in a regional activity. */
export interface UsualTerms {
  usualPrice: Amount
  promotionType?: Id | null
  /** Stock that is left for the activity. */
  productStock?: number | null
}

type InUsual = { goodsId: Id; promotionId?: Id; promotionType?: Id }

export const goodsPromotionGoodDetails = get('v3/goods/front/goods/promotionGoodDetails')<
  InUsual & { productId: Id; source: '' },
  { goodsFrontDetailVO: GoodsData | null; frontUsualDetailVO: UsualTerms | null }
>

export const goodsPromotionProductInfo = get('v3/goods/front/goods/promotionProductInfo')<
  InUsual & { specValueIds: string },
  { productInfoVO: ProductAnswer | null; frontUsualDetailVO: UsualTerms | null }
>
