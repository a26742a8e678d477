import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface SellerGoodsListItem {
  goodsId: Id
  defaultProductId: Id
  goodsName: string
  mainImage: string
  goodsPrice: Amount
}

/** The shop's own goods; `state` 3 for those on sale. */
export const sellerGoodsList = get('v3/goods/seller/mobile/goods/list')<
  Paging & { state?: Id },
  Listing<SellerGoodsListItem>
>
