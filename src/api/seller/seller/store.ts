import { get } from '@/api/call'

/** The signed-in seller's shop. */
export const mobileStoreDetail = get('v3/seller/seller/mobile/store/detail')<void, Record<string, any>>
