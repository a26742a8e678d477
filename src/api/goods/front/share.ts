import { get, getBytes } from '@/api/call'
import type { Id } from '@/utils/types'

/** Loads the product and the other page parameters that a poster's QR code stands for. */
export const goodsShareGetPostersParam = get('v3/goods/front/goods/share/getPostersParam')<
  { paramId: string },
  Record<string, number | string | null> | null
>

export const goodsShareSharePosters = getBytes('v3/goods/front/goods/share/sharePosters')<{
  productId: Id
  source: string
  pageSource: number
  pagePort?: number
  promotionId?: Id
  promotionType?: Id
  unionStoreId?: Id
  isJinGang?: number
  zhuangTiIds?: string
  navigationId?: Id
}>

/** `payChannelType` 1: the goods are paid through the bank's custody channel. */
export const goodsShareGetGoodsPayChannel = get('v3/goods/front/goods/share/getGoodsPayChannel')<
  { goodsId: string },
  { payChannelType: number }
>
