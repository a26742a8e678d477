export interface Store {
  storeId: number
  storeName: string
  storeLogo: string
  storeBanner: string
  /** 1: run by the platform. */
  isOwnStore: number
  /** 3: union shop of paired assistance. */
  webStoreType: number
  /** Member who owns it. */
  memberId: number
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
