/*
 * Lists agreements by title and code; the `agreementCode` of an entry then selects the full text
 * through `agreementDetail`.
 */
import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'

export interface Agreement {
  title: string
  agreementCode: string
}

export const agreementDetail = get('v3/system/front/agreement/detail')<
  { agreementCode: string },
  { title: string; content: string }
>

export const agreementList = get('v3/system/front/agreement/list')<Paging, Listing<Agreement>>
