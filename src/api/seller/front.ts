import type { StoreInfo } from '@/api/goods/types'
import type { LoginRecord } from '@/store'
import { get, post, type Listing } from '@/utils/request'

/** Whether the member follows each of the shops. */
export const storeGetMemberFollowList = (data: { storeIds: string }) =>
  post<{ storeId: number | string; isFollow?: unknown }[]>('v3/seller/front/store/getMemberFollowList', data)
export const storeList = (data: Record<string, unknown>) => get<Listing<StoreInfo>>('v3/seller/front/store/list', data)
/** Signs the member in as a seller; state 267 with `applyState` when there is no settled shop. */
export const mobileVendorLoginMemberSwitchSeller = () =>
  post<LoginRecord & { applyState?: number }>('v3/seller/front/mobile/vendor/login/memberSwitchSeller')
