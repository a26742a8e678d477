/*
 * Lets a shop list its video authors, decide on their applications, and bind or unbind them. A
 * listed row supplies the `authorId`, `bindId` and `memberName` that an audit sends back. Binding
 * by phone takes two steps: `shopAuthorGetSmsCode` first, then `shopAuthorBindAuthor` with the
 * same `mobile` and the received code.
 */
import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export interface ShopAuthor {
  authorId: Id
  bindId: Id
  memberId: Id
  memberName: string
  memberNickname?: string | null
  telPhone?: string | null
  /** 1 applied, 2 refused, 3 bound, 4 unbound, 5 withdrawn. */
  bindState: number
  bindStateValue: string
  memberStateValue?: string | null
  permissionStateValue?: string | null
}

export interface AuthorFilter {
  memberNickname?: string
  memberId?: Id
  telPhone?: string
  bindState?: number
}

export const shopAuthorList = get('v3/video/seller/mobile/video/author/list')<
  Paging & AuthorFilter,
  Listing<ShopAuthor>
>

/**
 * The type requires `remark` for an approval too, not just for a refusal.
 */
export const shopAuthorAudit = post('v3/video/seller/mobile/video/author/audit')<
  Pick<ShopAuthor, 'authorId' | 'bindId' | 'memberName'> & { isPass: boolean; remark: string }
>

export const shopAuthorUnbindStore = post('v3/video/seller/mobile/video/author/unbindStore')<{ authorId: Id }>

export const shopAuthorGetSmsCode = post('v3/video/seller/mobile/video/author/getSmsCode')<{ mobile: string }>

export const shopAuthorBindAuthor = post('v3/video/seller/mobile/video/author/bindAuthor')<{
  mobile: string
  smsCode: string
}>
