/*
 * Lets a seller list, view, add, change and delete the people of a unit. The row and detail types
 * build on the form type, so a loaded record already holds the fields that an update sends back.
 * Adding and updating post JSON, while the deletions are GET requests with their ids as
 * parameters.
 */
import { get, postJson } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface UnitMemberForm {
  trueName: string
  mobile: string
  duties: string
}

export interface UnitMemberRow extends UnitMemberForm {
  id: Id
  memberAvatar?: string | null
  memberName?: string | null
  registerStateDes: string
}

export interface UnitMemberDetail extends UnitMemberRow {
  gender?: string | null
  memberNickName?: string | null
  memberBirthday?: string | null
  memberEmail?: string | null
  createTime: string
  lastOrderTime?: string | null
  unitPrice: Amount
  totalPrice: Amount
  totalOrderNum: number
  totalReturnPrice: Amount
}

/** `registerState`: "-1" all, "1" registered, "0" not. */
export type UnitMemberFilter = Partial<Record<keyof UnitMemberForm | 'memberName' | 'registerState', string>>

/**
 * The page size is not a parameter here, only the page number and the optional filters, which are
 * all strings.
 */
export const bindMemberList = get('v3/member/seller/mobile/bindMember/bindMemberList')<
  UnitMemberFilter & { current: number },
  Listing<UnitMemberRow>
>

export const bindMemberDetail = get('v3/member/seller/mobile/bindMember/bindMemberDetail')<{ id: Id }, UnitMemberDetail>

export const addBindMember = postJson('v3/member/seller/mobile/bindMember/addBindMember')<UnitMemberForm, null>

/**
 * Needs the whole form besides the `id`: to change only `duties`, send `trueName` and `mobile`
 * along unchanged.
 */
export const updateBindMember = postJson('v3/member/seller/mobile/bindMember/updateBindMember')<
  UnitMemberForm & { id: Id },
  null
>

export const deleteBindMember = get('v3/member/seller/mobile/bindMember/deleteBindMember')<{ id: Id }, null>

/**
 * Takes several ids in one string, where `deleteBindMember` takes a single `id`.
 */
export const batchDeleteMember = get('v3/member/seller/mobile/bindMember/batchDeleteMember')<{ ids: string }, null>
