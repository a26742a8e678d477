import { get } from '@/api/call'
import type { SellerRecord } from '@/store'

/** The signed-in seller's shop. */
export const mobileStoreDetail = get('v3/seller/seller/mobile/store/detail')<void, SellerRecord>
