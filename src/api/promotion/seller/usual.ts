import { postJson } from '@/api/call'

/** Saves the goods of an ordinary activity (普通活动). The only page that calls it always sends an empty list. */
export const updateUsualProduct = postJson('v3/promotion/seller/mobile/usual/updateUsualProduct')<{
  usualId: number
  goodsInfoList: never[]
}>
