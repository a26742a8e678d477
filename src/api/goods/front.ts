import type { Paging } from '@/utils/pagedList'
import { get, post, type Listing } from '@/utils/request'
import type { FullDiscount, GoodsComments, GoodsData, GoodsInfo, ProductAnswer } from './types'

export interface CategoryGoods {
  categoryList: { categoryId: number | string; categoryName: string; categoryImage?: string }[]
  goodsList: GoodsInfo[]
}

export const goodsCategoryList = (data: { categoryId1: number | string }) =>
  get<CategoryGoods>('v3/goods/front/goods/category/list', data)

export const goodsRecommendList = (data: Partial<Paging> & { queryType: string; productId?: number | string }) =>
  get<Listing<GoodsInfo>>('v3/goods/front/goods/recommendList', data)
export const goodsSelectList = (data: Paging & { queryType: string; queryDetail: string }) =>
  get<Listing<GoodsInfo>>('v1/front/goods/selectList', data)

type Id = number | string

/** A goods as search results show it. */
export interface ListedGoods extends GoodsInfo {
  /** May carry markup. */
  goodsName: string
  goodsBrief?: string
  /** `finalPrice`: what the best coupon leaves to pay. */
  goodsCouponVO?: { finalPrice?: number | string | null } | null
  goodsRank?: string
  rankId?: Id
  activityList?: { promotionType: Id; promotionName: string }[] | null
}

export const goodsGoodsList = (data: Record<string, unknown>) =>
  get<Listing<ListedGoods>>('v3/goods/front/goods/goodsList', data)
export const goodsSearchWordsList = (data: { keyWord: string; searchType: number; decoId: string }) =>
  get<{ wordsContent: string; searchGoodsNum: Id }[] | null>('v3/goods/front/goods/searchWords/list', data)

/** What the goods of a category can be narrowed by; null leaves a list as it was. */
export interface ScreenList {
  categoryList: { categoryId: Id; categoryName: string }[] | null
  brandList: { brandId: Id; brandName: string }[] | null
  attributeList: { attributeName: string; attributeValueList: { attributeValue: string; valueId: Id }[] }[] | null
}
export const goodsCategoryScreenList = (data: { categoryId: Id }) =>
  get<ScreenList>('v3/goods/front/goods/category/screenList', data)

/** A picture address, or JSON of several pictures with their links. */
type BannerText = string | null

export const goodsCategoryTopCategory = () =>
  get<{ categoryId: Id; categoryName: string; mobileImage?: BannerText }[]>('v3/goods/front/goods/category/topCategory')

export interface SecondCategory {
  categoryId: Id
  categoryName: string
  children?: { categoryId: Id; categoryName: string; categoryImage?: string }[] | null
}
export const goodsCategoryBottomCategory = (data: { categoryId1: Id }) =>
  get<SecondCategory[] | null>('v3/goods/front/goods/category/bottomCategory', data)

export interface TreeCategory {
  id: Id
  categoryName: string
  categoryImage?: string
  mobileImage?: BannerText
  children?: { id: Id; categoryName: string }[] | null
}
export const goodsCategoryInitGetCategoryInitTree = () =>
  get<TreeCategory[] | null>('v3/goods/front/goodsCategoryInit/getCategoryInitTree')
export const goodsCategoryInitGetCategoryGoods = (
  data: Paging & { categoryInitId: Id; /** Field and order: "goods_price desc". */ sort: string; goodsIds: string },
) => get<Listing<GoodsInfo> | null>('v3/goods/front/goodsCategoryInit/getCategoryGoods', data)

/** What kinds of goods these are; ids joined by ",". */
export const goodsSearchHomeGoodsList = (data: { goodsIds: string }) =>
  post<Pick<GoodsInfo, 'goodsId' | 'isVirtualGoods'>[] | null>('v3/goods/front/goods/searchHomeGoodsList', data)

export const goodsDetails2 = (data: Record<string, unknown>) => get<GoodsData>('v3/goods/front/goods/details2', data)
export const goodsProductInfo = (data: Record<string, unknown>) =>
  get<ProductAnswer>('v3/goods/front/goods/productInfo', data)
/** What a poster's code stands for. */
export const goodsShareGetPostersParam = (data: { paramId: string }) =>
  get<Record<string, number | string | null> | null>('v3/goods/front/goods/share/getPostersParam', data)

/** `type`: "hasPic", "high", "middle" or "low"; empty for all. */
export const goodsComment = (data: Partial<Paging> & { productId: Id; type?: string }) =>
  get<GoodsComments>('v3/goods/front/goods/comment', data)
/** The full-discount activities that a product takes part in. */
export const goodsActivityList = (data: { productId: Id }) =>
  get<FullDiscount[] | null>('v3/goods/front/goods/activityList', data)
/** The freight of a product to a city, in yuan. */
export const goodsCalculateExpress = (data: { cityCode: Id; productId: Id }) =>
  get<number | string>('v3/goods/front/goods/calculateExpress', data)
