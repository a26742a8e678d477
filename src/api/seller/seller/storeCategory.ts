import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export interface StoreCategory {
  innerLabelId: Id
  innerLabelName: string
  /** 0 on the first level. */
  parentInnerLabelId: Id
  isShow: number
  children?: StoreCategory[] | null
}

/** The shop's own categories, as a tree. */
export const mobileStoreCategoryList = get('v3/seller/seller/mobile/storeCategory/list')<
  { pageSize?: number; isShow?: number } | void,
  StoreCategory[]
>
