import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** What a collected and a viewed goods have in common. */
export interface KeptGoods {
  productId: Id
  goodsId: Id
  goodsName: string
  goodsBrief?: string
  productPrice: Amount
  /** 3: only displayed. */
  isVirtualGoods?: number
  shareLink?: string
}

export interface CollectedGoods extends KeptGoods {
  productImage: string
  storeId: Id
  /** The topic in which it was collected. */
  decoId?: Id | null
  navigationId?: Id | null
}

export const followProductList = get('v3/member/front/followProduct/list')<
  { current: number; pageSize: number },
  Listing<CollectedGoods>
>

/** Collects goods, or no longer; `productIds` joined by ",". */
export const followProductEdit = post('v3/member/front/followProduct/edit')<
  Record<string, unknown> & { productIds: Id; isCollect: boolean }
>
