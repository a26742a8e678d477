import { get, post } from '@/api/call'
import type { Id } from '@/utils/types'

type Level = 'province' | 'city' | 'district' | 'town' | 'committee' | 'village'

/** Region codes of the six levels; a level that was not chosen is 0, empty or missing. */
export type RegionCodes = { [Name in Level as `${Name}Code`]?: Id | null }

export type RegionNames = { [Name in Level as `${Name}Name`]?: string | null }

/** A delivery address. */
export interface OrderAddress extends RegionCodes {
  addressId: Id
  memberName: string
  telMobile: string
  /** Names of the chosen region levels, joined. */
  addressAll: string
  detailAddress: string
  /** 1: the default address. */
  isDefault: number
}

type AddressFields = Omit<OrderAddress, 'addressId'> & { key?: string }

export const memberAddressList = get('v3/member/front/memberAddress/list')<void, { list: OrderAddress[] }>

export const memberAddressDetail = get('v3/member/front/memberAddress/detail')<{ addressId: string }, OrderAddress>

export const memberAddressAdd = post('v3/member/front/memberAddress/add')<AddressFields>

export const memberAddressEdit = post('v3/member/front/memberAddress/edit')<AddressFields & { addressId: string }>

export const memberAddressDel = post('v3/member/front/memberAddress/del')<{ addressIds: Id }>

/** Loads whether the app should ask for the member's home address. */
export const memberAddressFillPrompt = get('v3/member/front/memberAddress/fillPrompt')<
  void,
  { forceFill: boolean; isAddressEmpty: boolean; needPopup: boolean }
>
