import { get, getBytes, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** One shop of a list. */
export interface StoreInfo {
  storeId: Id
  storeName: string
  storeLogoUrl?: string
  /** 1: run by the platform. */
  isOwnShop?: Id
  followNumber?: Id
  orderFinishedCount?: Id
  /** 3: a paired-assistance union shop. */
  webStoreType?: Id
  goodsListVOList?: StoreGoods[] | null
}

export interface StoreGoods {
  goodsId: Id
  defaultProductId?: Id
  goodsImage?: string
  goodsPrice?: Amount | null
  isVirtualGoods?: Id
}

/** Whether the member follows each of the shops. */
export const storeGetMemberFollowList = post('v3/seller/front/store/getMemberFollowList')<
  { storeIds: string },
  { storeId: Id; isFollow?: unknown }[]
>

export const storeList = get('v3/seller/front/store/list')<Record<string, unknown>, Listing<StoreInfo>>

/** The shops of a village market's area. */
export const storeListForVillageMarket = get('v3/seller/front/store/listForVillageMarket')<
  Record<string, unknown>,
  Listing<StoreInfo>
>

/** The shops named in `ids`. */
export const storeDecoList = get('v3/seller/front/store/decoList')<Record<string, unknown>, Listing<StoreInfo>>

export interface StoreDetail extends Omit<StoreInfo, 'goodsListVOList'> {
  storeBackdropUrl?: string
  shareLink?: string
  /** "true" or "false". */
  isFollow?: string
  /** 0: a person's shop; else an enterprise's. */
  enterType?: Id | null
  /** The member's binding as an author: 1 applied, 2 refused, 3 bound, 4 not bound, 5 withdrawn. */
  videoBindState?: Id | null
  descriptionScore?: Amount | null
  serviceScore?: Amount | null
  deliverScore?: Amount | null
  /** Names joined by ",". */
  mainBusiness?: string | null
  createTime?: string
  contactPhone?: string
  companyName?: string
  areaInfo?: string | null
  address?: string | null
  /** A PNG in bare Base64. */
  storeQRCode?: string
  businessLicenseImagePath?: string
  businessStatementValue?: string
  storeBindAptitudeInfoList?: { aptitudeName: string; picturePathUrl?: string }[] | null
}

export const storeDetail = get('v3/seller/front/store/detail')<{ storeId: Id }, StoreDetail>

export interface StoreCategory {
  innerLabelId: Id
  innerLabelName: string
  children?: StoreCategory[] | null
}

export const storeStoreCategory = get('v3/seller/front/store/storeCategory')<{ storeId: Id }, StoreCategory[] | null>

export const storeSharePosters = getBytes('v3/seller/front/store/sharePosters')<{ storeId: Id }>

/** A shop as the regional pages show it. */
export interface StoreTile {
  storeId: Id
  storeName: string
  storeLogoUrl?: string | null
  storeBackdropUrl?: string | null
  /** 1 or "true": the member follows it. */
  isFollow?: Id | null
}

/** `areaCode`: codes of the level above `currentLevel`, joined by ",". */
export const storeListStore = get('v3/seller/front/store/listStore')<
  { indexMark?: string; decoId?: string; areaLevel?: string; currentLevel: number; areaCode: string },
  StoreTile[] | null
>
