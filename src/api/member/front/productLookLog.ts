/*
 * Records visits to goods, and lists or deletes the member's viewing history. The list comes
 * grouped by `time`, with the goods nested in each group.
 */
import { get, post } from '@/api/call'
import type { KeptGoods } from '@/api/member/front/followProduct'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

/** Records a visit. `visitType`: 1 opened the goods page, 2 left it. */
export const productLookLogAdd = post('v3/member/front/productLookLog/add')<{ productId: Id; visitType?: 1 | 2 }>

export interface ViewedGoods extends KeptGoods {
  logId: Id
  goodsImage: string
}

/**
 * The nested list can be null, so code that flattens the groups into rows has to allow for it.
 */
export interface ViewedDay {
  time: string
  productLookLogInfoList: ViewedGoods[] | null
}

export const productLookLogList = get('v3/member/front/productLookLog/list')<
  { current: number; pageSize: number },
  Listing<ViewedDay>
>

/**
 * Goes by the `logId` of the viewed rows, not by `productId`.
 */
export const productLookLogDel = post('v3/member/front/productLookLog/del')<{ logIds: Id }>

export const productLookLogEmpty = get('v3/member/front/productLookLog/empty')<void>
