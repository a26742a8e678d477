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
  createTime: string
  closed?: boolean
  /** Has no decoration. */
  plain?: boolean
  /** Run by a person: it has a declaration in place of a licence. */
  personal?: boolean
  aptitudes?: { aptitudeName: string; picturePathUrl: string }[]
}

export interface StoreCategory {
  innerLabelId: number
  storeId: number
  innerLabelName: string
  innerLabelSort: number
  isShow: 0 | 1
  /** 0 on the first level. */
  parentInnerLabelId: number
  goodsIds: number[]
}

/** A member as the author of works with a shop's goods; changed by `moveBinding` alone. */
export interface StoreBinding {
  bindId: number
  memberId: number
  storeId: number
  /** One of `BINDING`. */
  bindState: number
  /** Why it was refused. */
  remark: string
  createTime: string
}

/** Somebody whom a shop has registered for its unit; the member of that mobile, if there is one. */
export interface UnitMember {
  id: number
  storeId: number
  trueName: string
  mobile: string
  duties: string
  createTime: string
}

declare module '../../world' {
  interface World {
    stores: Store[]
    storeCategories: StoreCategory[]
    storeBindings: StoreBinding[]
    unitMembers: UnitMember[]
    specialFollows: { memberId: number; storeId: number }[]
  }
}
