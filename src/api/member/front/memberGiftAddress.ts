/*
 * Sends a receiver's name, mobile and address, the latter as one string.
 */
import { post } from '@/api/call'

export const memberGiftAddressAdd = post('v3/member/front/memberGiftAddress/add')<{
  receiverName: string
  mobile: string
  address: string
}>
