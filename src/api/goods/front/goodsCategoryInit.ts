/*
 * Declares the GET calls for a category tree and for the goods of one category, which are loaded
 * page by page.
 */
import { get } from '@/api/call'
import type { BannerText } from '@/api/goods/front/category'
import type { GoodsInfo } from '@/api/goods/front/goods'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export interface TreeCategory {
  id: Id
  categoryName: string
  categoryImage?: string
  mobileImage?: BannerText
  /**
   * The tree ends at this level: these entries have only an id and a name.
   */
  children?: { id: Id; categoryName: string }[] | null
}

export const goodsCategoryInitGetCategoryInitTree = get('v3/goods/front/goodsCategoryInit/getCategoryInitTree')<
  void,
  TreeCategory[] | null
>

/**
 * `data` can be null instead of an empty listing.
 */
export const goodsCategoryInitGetCategoryGoods = get('v3/goods/front/goodsCategoryInit/getCategoryGoods')<
  Paging & { categoryInitId: Id; /** Field and order, such as "goods_price desc". */ sort: string; goodsIds: string },
  Listing<GoodsInfo> | null
>
