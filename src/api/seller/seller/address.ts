import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

/** `type` of an address that buyers return goods to. Type 1 is an address that goods are sent from. */
export const RETURN_ADDRESS = 2

export interface SentAddress {
  /** 1 (goods are sent from here) or `RETURN_ADDRESS`. */
  type: number
  contactName: string
  telphone: string
  provinceCode: Id
  cityCode: Id
  /** This code and the next three are 0 if the place has no such level. */
  areaCode: Id
  townCode: Id
  communityCode: Id
  villageCode: Id
  areaInfo: string
  address: string
  isDefault: number
}

export interface SellerAddress extends SentAddress {
  addressId: Id
}

export const mobileAddressList = get('v3/seller/seller/mobile/address/list')<
  Paging & { type: number },
  Listing<SellerAddress>
>

export const addressList = get('v3/seller/seller/address/list')<
  { pageSize: number; type: number },
  Listing<SellerAddress>
>

export const mobileAddressDetail = get('v3/seller/seller/mobile/address/detail')<{ addressId: Id }, SellerAddress>

export const mobileAddressAdd = post('v3/seller/seller/mobile/address/add')<SentAddress>

export const mobileAddressEdit = post('v3/seller/seller/mobile/address/edit')<SellerAddress>

export const mobileAddressDel = post('v3/seller/seller/mobile/address/del')<{ addressId: Id }>
