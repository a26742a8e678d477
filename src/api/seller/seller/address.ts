import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

/** The `type` of an address that returns go to. Goods are sent from an address of type 1. */
export const RETURN_ADDRESS = 2

export interface SentAddress {
  /** 1 or `RETURN_ADDRESS`. */
  type: number
  contactName: string
  telphone: string
  provinceCode: Id
  cityCode: Id
  /** These four are 0 where the place has no such level. */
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
