import { get } from '@/api/call'
import type { GoodsInfo } from '@/api/goods/front/goods'
import type { Id } from '@/utils/types'

export interface CategoryGoods {
  categoryList: { categoryId: Id; categoryName: string; categoryImage?: string }[]
  goodsList: GoodsInfo[]
}

/** Filters for the goods of a category. If a list is null, the page keeps the filters that it already shows. */
export interface ScreenList {
  categoryList: { categoryId: Id; categoryName: string }[] | null
  brandList: { brandId: Id; brandName: string }[] | null
  attributeList: { attributeName: string; attributeValueList: { attributeValue: string; valueId: Id }[] }[] | null
}

/** URL of a picture, or JSON of several pictures with their links. */
export type BannerText = string | null

export interface SecondCategory {
  categoryId: Id
  categoryName: string
  children?: { categoryId: Id; categoryName: string; categoryImage?: string }[] | null
}

export const goodsCategoryList = get('v3/goods/front/goods/category/list')<{ categoryId1: Id }, CategoryGoods>

export const goodsCategoryScreenList = get('v3/goods/front/goods/category/screenList')<{ categoryId: Id }, ScreenList>

export const goodsCategoryTopCategory = get('v3/goods/front/goods/category/topCategory')<
  void,
  { categoryId: Id; categoryName: string; mobileImage?: BannerText }[]
>

export const goodsCategoryBottomCategory = get('v3/goods/front/goods/category/bottomCategory')<
  { categoryId1: Id },
  SecondCategory[] | null
>
