import type { RegionCodes } from '../address/records'

export interface Store extends RegionCodes {
  storeId: number
  storeName: string
  storeLogo: string
  storeBanner: string
  /** 1: run by the platform. */
  isOwnStore: number
  /** 1 and 2 ordinary, 3 union shop of paired assistance, 100 with codes for its tables. */
  webStoreType: number
  /** The member who owns it, and that member's seller account. */
  memberId: number
  vendorId: number
  mainBusiness: string
  notice: string
  servicePhone: string
  areaInfo: string
  address: string
  lng: number
  lat: number
  openTime: string
  followNumber: number
  orderFinishedCount: number
  descriptionScore: number
  serviceScore: number
  deliverScore: number
  /** Freight of an order of this shop, and the goods total from which it is free. */
  expressFee: number
  freeFreightFrom: number
  /** Full-reduction rules of the whole shop, in rising order. */
  fullDiscounts: { full: number; minus: number }[]
  createTime: string
}

declare module '../../world' {
  interface World {
    stores: Store[]
  }
}
