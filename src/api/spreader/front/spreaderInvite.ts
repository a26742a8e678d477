/*
 * Lists invited members by page, each with the members they invited in turn. The nesting stops
 * there, since `Invited` has no list of its own.
 */
import { get } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount } from '@/utils/types'

export interface Invited {
  memberName: string
  memberMobile: string
  createTime: string
  commissionSum?: Amount | null
}

export interface SpreaderInvite extends Invited {
  inviteNum: number
  /** Members whom this member has invited. */
  spreaderInviteRelationVOList?: Invited[] | null
}

export const spreaderInviteList = get('v3/spreader/front/spreaderInvite/list')<
  { current: number },
  Listing<SpreaderInvite>
>
