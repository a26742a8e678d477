import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export interface BusinessCategory {
  categoryId: Id
  categoryName: string
  grade: number
  children?: BusinessCategory[] | null
}

/** All that a shop may apply to sell in, three levels deep. */
export const mobileGoodsCategoryGetCateList = get('v3/goods/seller/mobile/goodsCategory/getCateList')<
  void,
  BusinessCategory[]
>
