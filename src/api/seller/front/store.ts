import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** One shop of a list. */
export interface StoreInfo {
  storeId: Id
  storeName: string
  storeLogoUrl?: string
  /** 1: run by the platform. */
  isOwnShop?: Id
  followNumber?: Id
  orderFinishedCount?: Id
  /** 3: a paired-assistance union shop. */
  webStoreType?: Id
  goodsListVOList?: StoreGoods[] | null
}

export interface StoreGoods {
  goodsId: Id
  defaultProductId?: Id
  goodsImage?: string
  goodsPrice?: Amount | null
  isVirtualGoods?: Id
}

/** Whether the member follows each of the shops. */
export const storeGetMemberFollowList = post('v3/seller/front/store/getMemberFollowList')<
  { storeIds: string },
  { storeId: Id; isFollow?: unknown }[]
>

export const storeList = get('v3/seller/front/store/list')<Record<string, unknown>, Listing<StoreInfo>>
