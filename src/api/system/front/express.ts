/*
 * Lists carriers by page, optionally narrowed by `expressName`, and gives each one's id and name.
 */
import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export interface Carrier {
  expressId: Id
  expressName: string
}

export const expressList = get('v3/system/front/express/list')<Paging & { expressName?: string }, Listing<Carrier>>
