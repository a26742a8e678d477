import type { Paging } from '@/utils/pagedList'
import { get, type Listing } from '@/utils/request'
import type { GoodsData, GoodsInfo, ProductAnswer } from './types'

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
export const goodsCategoryTopCategory = () =>
  get<{ categoryId: number | string; categoryName: string }[]>('v3/goods/front/goods/category/topCategory')
export const goodsDetails2 = (data: Record<string, unknown>) => get<GoodsData>('v3/goods/front/goods/details2', data)
export const goodsProductInfo = (data: Record<string, unknown>) => get<ProductAnswer>('v3/goods/front/goods/productInfo', data)
/** What a poster's code stands for. */
export const goodsShareGetPostersParam = (data: { paramId: string }) =>
  get<Record<string, number | string | null> | null>('v3/goods/front/goods/share/getPostersParam', data)
