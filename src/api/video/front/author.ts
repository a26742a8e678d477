import { get } from '@/api/call'
import type { Id } from '@/utils/types'

/** The member as an author; `roleType` 2 may go live. */
export const videoAuthorPersonPage = get('v3/video/front/video/author/personPage')<void, { roleType?: number }>

export interface BindingDetail {
  storeId: Id
  storeName: string
  videoBindState?: Id | null
  /** Why it was refused. */
  videoBindRemark?: string
  telphone?: string
}

/** The author's binding to one shop. */
export const videoAuthorDetail = get('v3/video/front/video/author/detail')<
  { memberId?: Id; storeId: Id },
  BindingDetail
>
