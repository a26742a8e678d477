import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { ChatRole } from './front/chat'

// Calls for the lists of orders and viewed products that open beside a chat.

export interface SideOrder {
  orderSn: string
  createTime: string
  orderState: number
  orderStateValue: string
  orderProductList?: {
    productId: Id
    productImage: string
    goodsName: string
    specValues?: string
    productShowPrice: Amount
  }[]
}

export interface Footprint {
  productId: Id
  goodsImage: string
  goodsName: string
  productPrice: Amount
}

/** Loads the member's orders. An empty `storeId` means all shops. */
export const myOrders = get('v3/business/front/orderInfo/myOrders')<
  Paging & { storeId: Id; orderSn: string },
  Listing<SideOrder>
>

export const myFootprint = get('v3/member/front/productLookLog/myFootprint')<
  Paging & { storeId: Id },
  Listing<Footprint>
>

export const userOrders = get('v3/business/seller/mobile/orderInfo/userOrders')<
  Paging & { chatRole: ChatRole; chatUserId: Id },
  Listing<SideOrder>
>

export const userFootprint = get('v3/member/seller/mobile/productLook/userFootprint')<
  Paging & { memberId: Id },
  Listing<Footprint>
>
