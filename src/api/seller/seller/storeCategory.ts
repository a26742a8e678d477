/*
 * Reads and changes the shop's own category tree. Each constant binds a path to `get` or `post`,
 * and its type arguments fix what the caller passes and what comes back. Adding needs the id of a
 * parent, whereas editing and deleting address a category by its own `innerLabelId`.
 */
import { get, post } from '@/api/call'
import type { Id } from '@/utils/types'

export interface StoreCategory {
  innerLabelId: Id
  innerLabelName: string
  /** 0 for a top-level category. */
  parentInnerLabelId: Id
  innerLabelSort: number
  isShow: number
  children?: StoreCategory[] | null
}

/** Returns the shop's own categories as a tree. */
export const mobileStoreCategoryList = get('v3/seller/seller/mobile/storeCategory/list')<
  { pageSize?: number; isShow?: number } | void,
  StoreCategory[]
>

export type CategoryFields = Pick<StoreCategory, 'innerLabelName' | 'innerLabelSort' | 'isShow'>

export const mobileStoreCategoryGetChildrenList = get('v3/seller/seller/mobile/storeCategory/getChildrenList')<
  { parentInnerLabelId: Id },
  StoreCategory[]
>

export const mobileStoreCategoryAdd = post('v3/seller/seller/mobile/storeCategory/add')<
  CategoryFields & { parentInnerLabelId: Id },
  null
>

/**
 * The type has no `parentInnerLabelId`, so an edit cannot express a move to another parent.
 */
export const mobileStoreCategoryEdit = post('v3/seller/seller/mobile/storeCategory/edit')<
  CategoryFields & { innerLabelId: Id },
  null
>

export const mobileStoreCategoryDel = post('v3/seller/seller/mobile/storeCategory/del')<{ innerLabelId: Id }, null>
