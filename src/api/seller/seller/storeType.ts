/*
 * Fetches the store types as pairs of a number and its label.
 */
import { get } from '@/api/call'

export const mobileStoreTypeSelectList = get('v3/seller/seller/mobile/storeType/selectList')<
  { pageSize: number },
  { webStoreType: number; webStoreTypeValue: string }[]
>
