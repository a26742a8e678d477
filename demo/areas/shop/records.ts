import type { RegionCodes } from '../address/records'

export interface Store extends RegionCodes {
  storeId: number
  storeName: string
  storeLogo: string
  storeBanner: string
  /** 1 if the platform runs the shop. */
  isOwnStore: number
  /** 1 ordinary, 2 village shop (乡村网店), 3 union shop (对口帮扶馆), 100 restaurant (餐饮网店). */
  webStoreType: number
  /** The owner's member id, and the id of the owner's seller account. */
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
  /** Freight for goods without their own fee or template. */
  expressFee: number
  /** Goods total from which an order costs no freight; 0 for no such total. */
  freeFreightFrom: number
  createTime: string
  closed?: boolean
  /** The shop has no decoration. */
  plain?: boolean
  /** Run by a private person, with a declaration instead of a business licence. */
  personal?: boolean
  aptitudes?: { aptitudeName: string; picturePathUrl: string }[]
}

export interface StoreCategory {
  innerLabelId: number
  storeId: number
  innerLabelName: string
  innerLabelSort: number
  isShow: 0 | 1
  /** 0 for a first-level category. */
  parentInnerLabelId: number
  goodsIds: number[]
}

/** Links an author to a shop. While it is `bound`, the author can publish works there. Change it with `moveBinding`. */
export interface StoreBinding {
  bindId: number
  memberId: number
  storeId: number
  /** A value of `BINDING`. */
  bindState: number
  /** Reason for a refusal. */
  remark: string
  createTime: string
}

/** Person whom a shop has registered as a unit member (单位会员). A member with the same mobile is this person. */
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
