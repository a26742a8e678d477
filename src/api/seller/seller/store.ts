import { get, post } from '@/api/call'
import type { SellerRecord } from '@/store'
import type { Amount, Id } from '@/utils/types'
import type { ApplyDetail, RegionEntry } from './apply'

export interface HelpStore {
  storeId: Id
  storeName: string
  state?: number | null
}

/** The signed-in seller's shop. */
export const mobileStoreDetail = get('v3/seller/seller/mobile/store/detail')<void, SellerRecord & ApplyDetail>

/** The same, as the password login asks for it; with `use`, also its pickup point. */
export const storeDetail = get('v3/seller/seller/store/detail')<{ use: 'deliver' } | void, Record<string, unknown>>

export const mobileStoreIndexStoreInfor = get('v3/seller/seller/mobile/store/indexStoreInfor')<
  void,
  { storeLogoUrl?: string; serviceScore?: Amount }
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
