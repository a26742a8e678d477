import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Fields that collected and viewed goods share. */
export interface KeptGoods {
  productId: Id
  goodsId: Id
  goodsName: string
  goodsBrief?: string
  productPrice: Amount
  /** 3: display only. */
  isVirtualGoods?: number
  shareLink?: string
}

export interface CollectedGoods extends KeptGoods {
  productImage: string
  storeId: Id
  /** The topic page on which the member collected the goods. */
  decoId?: Id | null
  navigationId?: Id | null
}

export const followProductList = get('v3/member/front/followProduct/list')<
  { current: number; pageSize: number },
  Listing<CollectedGoods>
>

/** Adds goods to the member's collection or removes them. `productIds` are joined by ",". */
export const followProductEdit = post('v3/member/front/followProduct/edit')<
  Record<string, unknown> & { productIds: Id; isCollect: boolean }
>
