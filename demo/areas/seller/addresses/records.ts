/*
 * Extends a submitted address with its id and shop, and adds the list to the world.
 */
import type { SentAddress } from '@/api/seller/seller/address'

export interface ShopAddress extends SentAddress {
  addressId: number
  storeId: number
}

declare module '../../../world' {
  interface World {
    sellerAddresses: ShopAddress[]
  }
}
