import { get, post, postJson } from '@/api/call'
import type { SellerRecord } from '@/store'
import type { Amount, Id } from '@/utils/types'
import type { ApplyDetail, RefuseReason, RegionEntry, StoreApply } from './apply'

export interface HelpStore {
  storeId: Id
  storeName: string
  state?: number | null
}

export interface AuditRemark {
  /** 2 passed. */
  auditState?: number
  auditStateValue?: string
  submitTime?: string
  auditTime?: string
  passRemark?: string
  refuseReasonList?: RefuseReason[] | null
}

/** What a change of the profile hands back as it came. */
export interface KeptFields {
  storeId?: Id
  addressAll?: string
  provinceCode?: Id
  cityCode?: Id
  districtCode?: Id
  streetCode?: Id
  paymentCode?: string
  paymentName?: string
}

export interface ShopProfile extends ApplyDetail, KeptFields {
  vendorMobile?: string
  /** In years. */
  openTime?: Id
  payAmount?: Amount
  videoNum?: number
  billCycle?: string
  storeAuditRemark?: AuditRemark | null
}

/** `storeId` stands for a village shop. */
export type HelpStoreRecord = Partial<
  Record<'provinceCode' | 'cityCode' | 'areaCode' | 'townCode' | 'communityCode' | 'storeId', string | null>
>

export interface ProfileChange extends Omit<StoreApply, 'businessStatement'>, KeptFields {
  vendorMobile?: string
  helpStoreDTOList?: HelpStoreRecord[]
}

/** The signed-in seller's shop. */
export const mobileStoreDetail = get('v3/seller/seller/mobile/store/detail')<void, SellerRecord & ShopProfile>

/** The same, as the password login asks for it; with `use`, also its pickup point. */
export const storeDetail = get('v3/seller/seller/store/detail')<{ use: 'deliver' } | void, Record<string, unknown>>

export const mobileStoreIndexStoreInfor = get('v3/seller/seller/mobile/store/indexStoreInfor')<
  void,
  { storeId?: Id; storeLogoUrl?: string; serviceScore?: Amount }
>

export const storeGetBusinessStatementList = get('v3/seller/seller/store/getBusinessStatementList')<
  void,
  { key: Id; value: string }[]
>

/** The regions that the shop, or its application, helps. */
export const mobileStoreGetHelpRegionLists = post('v3/seller/seller/mobile/store/getHelpRegionLists')<
  void,
  { regionData?: RegionEntry[] | null }
>

/** The village shops of a community. */
export const mobileStoreListHelpStore = get('v3/seller/seller/mobile/store/listHelpStore')<
  { communityCode: string; storeId?: Id; state?: number },
  HelpStore[]
>

export const mobileStoreSettingDetail = get('v3/seller/seller/mobile/store/settingDetail')<
  void,
  { freeFreightLimit?: Amount | null }
>

export const mobileStoreUpdateStore = postJson('v3/seller/seller/mobile/store/updateStore')<ProfileChange, null>

/** Whether the last decision on the profile was looked at; asking counts as a visit. */
export const mobileStoreFirstVisted = get('v3/seller/seller/mobile/store/firstVisted')<void, { visited: boolean }>
