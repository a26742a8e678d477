import { post } from '@/utils/request'

/** Whether the member follows each of the shops. */
export const storeGetMemberFollowList = (data: { storeIds: string }) =>
  post<{ storeId: number | string; isFollow?: unknown }[]>('v3/seller/front/store/getMemberFollowList', data)
