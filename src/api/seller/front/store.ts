import { get, getBytes, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Shop in a list. */
export interface StoreInfo {
  storeId: Id
  storeName: string
  storeLogoUrl?: string
  /** 1: run by the platform. */
  isOwnShop?: Id
  followNumber?: Id
  orderFinishedCount?: Id
  /** 3: union shop (对口帮扶馆). */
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

/** Returns whether the member follows each of the shops. */
export const storeGetMemberFollowList = post('v3/seller/front/store/getMemberFollowList')<
  { storeIds: string },
  { storeId: Id; isFollow?: unknown }[]
>

export const storeList = get('v3/seller/front/store/list')<Record<string, unknown>, Listing<StoreInfo>>

/** Returns the shops in the area of a village market. */
export const storeListForVillageMarket = get('v3/seller/front/store/listForVillageMarket')<
  Record<string, unknown>,
  Listing<StoreInfo>
>

/** Returns the shops whose ids are in `ids`. */
export const storeDecoList = get('v3/seller/front/store/decoList')<Record<string, unknown>, Listing<StoreInfo>>

export interface StoreDetail extends Omit<StoreInfo, 'goodsListVOList'> {
  storeBackdropUrl?: string
  shareLink?: string
  /** "true" or "false". */
  isFollow?: string
  /** 0 a personal shop. Any other value is shown as a company's shop. */
  enterType?: Id | null
  /** Whether the member is a video author of the shop: 1 applied, 2 refused, 3 bound, 4 unbound, 5 withdrawn. */
  videoBindState?: Id | null
  descriptionScore?: Amount | null
  serviceScore?: Amount | null
  deliverScore?: Amount | null
  /** Names of the main goods, joined by ",". */
  mainBusiness?: string | null
  createTime?: string
  contactPhone?: string
  companyName?: string
  areaInfo?: string | null
  address?: string | null
  /** PNG in Base64, without a `data:` prefix. */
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

/** Shop on the regional pages. */
export interface StoreTile {
  storeId: Id
  storeName: string
  storeLogoUrl?: string | null
  storeBackdropUrl?: string | null
  /** 1 or "true": the member follows the shop. */
  isFollow?: Id | null
}

/** Returns the shops of some areas. `areaCode`: their codes, joined by ",". `currentLevel`: their level plus 1. */
export const storeListStore = get('v3/seller/front/store/listStore')<
  { indexMark?: string; decoId?: string; areaLevel?: string; currentLevel: number; areaCode: string },
  StoreTile[] | null
>
