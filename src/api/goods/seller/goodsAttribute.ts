/*
 * Declares the GET call for a category's brands, whose list can be missing or null.
 */
import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export const goodsAttributeListByCategoryId = get('v3/goods/seller/mobile/goodsAttribute/listByCategoryId')<
  { categoryId: Id; pageSize: number },
  { goodsBrandList?: { brandId: Id; brandName: string }[] | null }
>
