/*
 * Lists the platform's carriers for a seller, page by page and by name.
 */
import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Carrier } from '../front/express'

export interface PlatformCarrier extends Carrier {
  /** 1: supports electronic waybills. */
  isSupportFaceSheet: number
}

/**
 * The type requires `expressName`, so a caller without a filter must still pass a string.
 */
export const mobileExpressExpressList = get('v3/system/seller/mobile/express/expressList')<
  Paging & { expressName: string },
  Listing<PlatformCarrier>
>
