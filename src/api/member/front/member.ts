import { get, post, postJson } from '@/api/call'
import type { RegionCodes, RegionNames } from '@/api/member/front/memberAddress'
import type { MemberRecord } from '@/store'
import { isOk, request } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** The member's home address. */
export interface HomeAddress extends RegionCodes, RegionNames {
  detailAddress?: string | null
}

const getInfo = get('v3/member/front/member/getInfo')<void, MemberRecord>

/** Loads the member's full record. Always sets `hasPayPassword`, which the app uses to recognise a full record. */
export const memberGetInfo = (() =>
  getInfo().then((answer) => {
    if (isOk(answer) && answer.data) answer.data.hasPayPassword ??= 0
    return answer
  })) as typeof getInfo

/** Loads the member's full record for a login that is not completed yet. */
export const memberOfLogin = (token: string) => request<MemberRecord>({ url: 'v3/member/front/member/getInfo', token })

/** Loads the member's personal data and addresses. */
export const memberMemberInfo = get('v3/member/front/member/memberInfo')<
  void,
  MemberRecord & { address?: HomeAddress | null; defaultAddress?: HomeAddress | string | null }
>

/** Updates one field of the member: `{ [name]: value }`. */
export const memberUpdateInfo = post('v3/member/front/member/updateInfo')<Record<string, string | number>>

/** Checks that the account has a mobile. Refused with state 267 if it has none. */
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

/** Loads the limit for payments without the pay password (免密支付). No `id`: the member has not enabled them. */
export const memberGetFreePayInfo = get('v3/member/front/member/getFreePayInfo')<
  void,
  { id?: Id; amount?: Amount } | null
>

export const memberOpenFreePay = post('v3/member/front/member/openFreePay')<{ freePayId: Id }>

export const memberCloseFreePay = post('v3/member/front/member/closeFreePay')<void>
