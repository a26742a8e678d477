import { get } from '@/api/call'
import type { Listing } from '@/utils/request'

/** Returns the banks. A bank with `state` 0 is switched off. */
export const mobileSystemBankList = get('v3/system/seller/mobile/system/bank/list')<
  { pageSize: number },
  Listing<{ bankName: string; state: number }>
>
