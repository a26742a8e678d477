import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Pagination } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface FollowedStore {
  followId: Id
  storeId: Id
  storeName: string
  storeLogo?: string
  followNumber?: Id
  /** 1: run by the platform. */
  isOwnStore?: Id
  /** 1: special follow (特别关注). */
  isTop: Id
  goodsList?:
    { goodsId: Id; defaultProductId: Id; mainImage?: string; goodsPrice: Amount; isVirtualGoods?: Id }[] | null
}

export interface FollowedStores {
  storeList: FollowedStore[] | null
  /** Number of shops with a special follow (特别关注) on all pages. These shops come first in the list. */
  topNumber: number
  pagination: Pagination
}

export const followStoreList = get('v3/member/front/followStore/list')<Paging, FollowedStores>

/** Follows or unfollows shops. `storeIds` are joined by ",". */
export const followStoreEdit = post('v3/member/front/followStore/edit')<{ storeIds: Id; isCollect: boolean }>

export const followStoreEditSpecial = post('v3/member/front/followStore/editSpecial')<{ followId: Id; isTop: 0 | 1 }>
