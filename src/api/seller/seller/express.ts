/*
 * Typed calls that list, add and remove a shop's carriers. Adding takes ids in one `expressIds`
 * string, whereas removing takes the `bindId` found on a `BoundCarrier`, so a removal needs a
 * listed row first.
 */
import { get, post } from '@/api/call'
import type { PlatformCarrier } from '@/api/system/seller/express'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export interface BoundCarrier extends PlatformCarrier {
  bindId: Id
  expressState: number
}

/** Returns the carriers that the shop uses. */
export const mobileExpressList = get('v3/seller/seller/mobile/express/list')<
  Partial<Paging> & { expressState?: 1 },
  Listing<BoundCarrier>
>

export const expressAdd = post('/v3/seller/seller/express/add')<{ expressIds: string }>

export const expressDel = post('v3/seller/seller/express/del')<{ bindId: Id }>
