import { get } from '@/api/call'
import type { Listing } from '@/utils/request'

/** A bank without `state` is switched off. */
export const mobileSystemBankList = get('v3/system/seller/mobile/system/bank/list')<
  { pageSize: number },
  Listing<{ bankName: string; state: number }>
>
