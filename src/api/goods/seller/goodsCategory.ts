import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export interface BusinessCategory {
  categoryId: Id
  categoryName: string
  grade: number
  children?: BusinessCategory[] | null
}

/** Loads the categories for which a shop can apply, as a tree with three levels. */
export const mobileGoodsCategoryGetCateList = get('v3/goods/seller/mobile/goodsCategory/getCateList')<
  void,
  BusinessCategory[]
>

export interface GoodsCategory {
  categoryId: Id
  categoryName: string
  /** 0: the shop's qualification for this category is missing or has expired. */
  isCanUse?: Id | null
}

export const goodsCategoryList = get('v3/goods/seller/goodsCategory/list')<{ grade: 1 }, GoodsCategory[]>

export const goodsCategoryGetChildrenList = get('v3/goods/seller/goodsCategory/getChildrenList')<
  { categoryId: Id; isSort: true; childGrade: number; pageSize: number },
  { list?: GoodsCategory[] | null }
>

export interface CategoryHit {
  /** Category ids from the first level down, joined by ">". */
  path: string
  totalPathCategoryName: string
}

export const mobileGoodsCategorySearch = get('v3/goods/seller/mobile/goodsCategory/search')<
  { keyword: string; qualifiedFilter: true },
  { list?: CategoryHit[] | null }
>
