/*
 * Reads the shop's ratings page by page, each entry joining the commenter's data with an order
 * number and three numeric scores.
 */
import { get } from '@/api/call'
import type { Commenter } from '@/api/goods/seller/goodsComment'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'

export interface StoreComment extends Commenter {
  orderSn: string
  description: number
  deliverSpeed: number
  serviceAttitude: number
}

export const mobileStoreCommentList = get('v3/seller/seller/mobile/storeComment/list')<Paging, Listing<StoreComment>>
