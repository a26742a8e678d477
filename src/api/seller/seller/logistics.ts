/*
 * Builds the caller that sets the free freight limit, sent as a string.
 */
import { post } from '@/api/call'

export const mobileLogisticsSetFreeFreight = post('/v3/seller/seller/mobile/logistics/setFreeFreight')<{
  freeFreightLimit: string
}>
