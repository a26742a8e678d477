import { postJson } from '@/api/call'

export const updateUsualProduct = postJson('v3/promotion/seller/mobile/usual/updateUsualProduct')<{
  usualId: number
  goodsInfoList: never[]
}>
