import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** One goods of a list: what the shared goods cards read. */
export interface GoodsInfo {
  goodsId: Id
  /** The specification that the card opens and adds; `defaultProductId` stands in for it. */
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
  /** The paired-assistance union shop through which the goods is offered. */
  unionStoreId?: Id
  recommendType?: Id
  /** 3: for display only; 4: paid at the shop; else ordinary goods. */
  isVirtualGoods?: Id
  state?: Id | null
}

export interface RankInfo {
  rankId: Id
  rankName: string
  goodsList?:
    { productId: Id; goodsId: Id; goodsImage?: string; goodsName: string; productPrice?: Amount | null }[] | null
}

/** One goods that promoters share. */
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

/** One specification combination of a goods. */
export interface Product {
  productId: Id
  productPrice: Amount
  marketPrice?: Amount | null
  /** 0: sold out. */
  productStock: number
  promotionId?: Id | null
  /** 102 pin group, 103 presale, 104 seckill, 105 ladder group, 106 activity price, 602 cash-back queue. */
  promotionType?: Id | null
  goodsPics?: string[] | null
  /** The chosen values as one text. */
  getSpecValues?: string | null
  getSpecValueIds?: string | null
  /** What a promoter earns with it; only when asked with `spreaderGoodsId`. */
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

/** A day that can be booked. */
export interface BookableDay {
  useDate: string
  periodPrice?: Amount | null
}

export interface PresetStay {
  useDateStart: string
  useDateEnd: string
}

/** What the goods answer and the answer to a specification choice have in common. */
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
  /** 3: on sale. */
  state: number
  sales?: number | null
  /** The member collects the goods. */
  followGoods?: boolean
  shareImage?: string
  goodsVideo?: string | null
  brandName?: string | null
  goodsParameterList?: { parameterName: string; parameterValue: string }[] | null
  topTemplateContent?: string | null
  goodsDetails?: string | null
  bottomTemplateContent?: string | null
  /** 2: the detail is `detailsImgs`. */
  detailsType?: number
  /** The list, or its JSON text. */
  detailsImgs?: string | { img: string }[] | null
  /** 1 physical, 2 virtual, 3 for display only, 4 paid at the shop, 5 verified at the shop. */
  isVirtualGoods?: number
  displaySlogan?: string | null
  serviceLabels?: { labelName: string; description: string }[] | null
  forbidCityName?: string | null
  forbidProvinceInfoList?: { provinceName: string; cityName: string }[] | null
  areaInfo?: string | null
  address?: string | null
  storeInf?: GoodsStore | null
  /** Without such a shop only its id comes, as 0. */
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
  /** The shop's answer. */
  replyContent?: string | null
}

/** One page of reviews, with the counts of all kinds. */
export interface GoodsComments extends Listing<GoodsComment> {
  commentsCount?: number
  /** "98%" */
  highPercent?: string
  hasPicCount?: number
  highCount?: number
  middleCount?: number
  lowCount?: number
}

export interface FullDiscount {
  promotionName: string
  /** What is stressed stands in angle brackets. */
  descriptionList?: string[] | null
}

/** A goods as search results show it. */
export interface ListedGoods extends GoodsInfo {
  /** May carry markup. */
  goodsName: string
  goodsBrief?: string
  /** `finalPrice`: what the best coupon leaves to pay. */
  goodsCouponVO?: { finalPrice?: Amount | null } | null
  goodsRank?: string
  productStock?: number
  rankId?: Id
  activityList?: { promotionType: Id; promotionName: string }[] | null
}

/** A goods as a shop's own lists show it. */
export interface ShelfGoods extends GoodsInfo {
  goodsBrief?: string
  virtualSales?: Amount | null
  /** `color`: both ends of the label's gradient. */
  activityList?: { promotionName?: string; name?: string; color?: string[] | null }[] | null
}

/** What a shop has put on sale on one day. */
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

/** What an anchor may show; the keyword is marked in `goodsName`. */
export const goodsLiveGoodsList = get('v3/goods/front/goods/liveGoodsList')<
  Paging & { storeId: Id; keyword: string },
  Listing<ListedGoods>
>

/** What kinds of goods these are; ids joined by ",". */
export const goodsSearchHomeGoodsList = post('v3/goods/front/goods/searchHomeGoodsList')<
  { goodsIds: string },
  Pick<GoodsInfo, 'goodsId' | 'isVirtualGoods'>[] | null
>

export const goodsDetails2 = get('v3/goods/front/goods/details2')<Record<string, unknown>, GoodsData>

/** As the promoters' zone reads a goods. */
export const goodsDetails = get('v3/goods/front/goods/details')<Record<string, unknown>, GoodsData>

export const goodsProductInfo = get('v3/goods/front/goods/productInfo')<Record<string, unknown>, ProductAnswer>

/** `type`: "hasPic", "high", "middle" or "low"; empty for all. */
export const goodsComment = get('v3/goods/front/goods/comment')<
  Partial<Paging> & { productId: Id; type?: string },
  GoodsComments
>

/** The full-discount activities that a product takes part in. */
export const goodsActivityList = get('v3/goods/front/goods/activityList')<{ productId: Id }, FullDiscount[] | null>

/** The freight of a product to a city, in yuan. */
export const goodsCalculateExpress = get('v3/goods/front/goods/calculateExpress')<
  { cityCode: Id; productId: Id },
  number | string
>

/** The place of a goods in one ranking. */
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

/** A product's terms in a regional activity. */
export interface UsualTerms {
  usualPrice: Amount
  promotionType?: Id | null
  /** What is left for the activity. */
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
