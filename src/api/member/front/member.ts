import { get, post, postJson } from '@/api/call'
import type { RegionCodes, RegionNames } from '@/api/member/front/memberAddress'
import type { MemberRecord } from '@/store'
import { isOk, request } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Where the member lives. */
export interface HomeAddress extends RegionCodes, RegionNames {
  detailAddress?: string | null
}

const getInfo = get('v3/member/front/member/getInfo')<void, MemberRecord>

/** The member-centre record. `hasPayPassword` tells it from a login's short one; where a backend leaves it out, it is 0. */
export const memberGetInfo = (() =>
  getInfo().then((answer) => {
    if (isOk(answer) && answer.data) answer.data.hasPayPassword ??= 0
    return answer
  })) as typeof getInfo

/** The same of a login that has not begun yet. */
export const memberOfLogin = (token: string) => request<MemberRecord>({ url: 'v3/member/front/member/getInfo', token })

/** The personal page's record. */
export const memberMemberInfo = get('v3/member/front/member/memberInfo')<
  void,
  MemberRecord & { address?: HomeAddress | null; defaultAddress?: HomeAddress | string | null }
>

/** One field of the member and its new value. */
export const memberUpdateInfo = post('v3/member/front/member/updateInfo')<Record<string, string | number>>

/** 267: the account has no mobile. */
export const memberIsBindMobile = get('v3/member/front/member/isBindMobile')<void>

/** `key` is the access token. */
export const memberVerifyOldMobile = get('v3/member/front/member/verifyOldMobile')<{
  key?: string
  smsCode: string
  memberMobile: string
}>

export const memberUpdateAddress = postJson('v3/member/front/member/updateAddress')<
  RegionCodes & { detailAddress: string; countryName: string }
>

/** Up to what amount the balance pays without the pay password; no `id` when the member has not opened that. */
export const memberGetFreePayInfo = get('v3/member/front/member/getFreePayInfo')<
  void,
  { id?: Id; amount?: Amount } | null
>

export const memberOpenFreePay = post('v3/member/front/member/openFreePay')<{ freePayId: Id }>

export const memberCloseFreePay = post('v3/member/front/member/closeFreePay')<void>
