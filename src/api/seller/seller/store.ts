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
  /** 2: the profile has passed the audit. */
  auditState?: number
  auditStateValue?: string
  submitTime?: string
  auditTime?: string
  passRemark?: string
  refuseReasonList?: RefuseReason[] | null
}

/** Profile fields that the form does not show. A change of the profile sends them back unchanged. */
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
  /** Number of years. */
  openTime?: Id
  payAmount?: Amount
  videoNum?: number
  billCycle?: string
  storeAuditRemark?: AuditRemark | null
}

/** Codes of one supported region, from its province down. `storeId`: only this village shop is supported. */
export type HelpStoreRecord = Partial<
  Record<'provinceCode' | 'cityCode' | 'areaCode' | 'townCode' | 'communityCode' | 'storeId', string | null>
>

export interface ProfileChange extends Omit<StoreApply, 'businessStatement'>, KeptFields {
  vendorMobile?: string
  helpStoreDTOList?: HelpStoreRecord[]
}

/** Returns the shop of the signed-in seller. */
export const mobileStoreDetail = get('v3/seller/seller/mobile/store/detail')<void, SellerRecord & ShopProfile>

/** Returns the seller's shop. With `use`, the record includes the shop's pickup point. */
export const storeDetail = get('v3/seller/seller/store/detail')<{ use: 'deliver' } | void, Record<string, unknown>>

export const mobileStoreIndexStoreInfor = get('v3/seller/seller/mobile/store/indexStoreInfor')<
  void,
  { storeId?: Id; storeLogoUrl?: string; serviceScore?: Amount }
>

export const storeGetBusinessStatementList = get('v3/seller/seller/store/getBusinessStatementList')<
  void,
  { key: Id; value: string }[]
>

/** Returns the regions (对口帮扶地) that the seller's shop supports, or will support if it is not open yet. */
export const mobileStoreGetHelpRegionLists = post('v3/seller/seller/mobile/store/getHelpRegionLists')<
  void,
  { regionData?: RegionEntry[] | null }
>

/** Returns the village shops of a community. */
export const mobileStoreListHelpStore = get('v3/seller/seller/mobile/store/listHelpStore')<
  { communityCode: string; storeId?: Id; state?: number },
  HelpStore[]
>

export const mobileStoreSettingDetail = get('v3/seller/seller/mobile/store/settingDetail')<
  void,
  { freeFreightLimit?: Amount | null }
>

export const mobileStoreUpdateStore = postJson('v3/seller/seller/mobile/store/updateStore')<ProfileChange, null>

/** Returns whether the seller has seen the last audit result of the profile. The call marks it as seen. */
export const mobileStoreFirstVisted = get('v3/seller/seller/mobile/store/firstVisted')<void, { visited: boolean }>
