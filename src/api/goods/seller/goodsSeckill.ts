import { get } from '@/api/call'
import type { ActivityGoods } from '@/api/promotion/seller/activity'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export interface PickerFilter {
  goodsName?: string
  goodsType?: Id
  promotionType?: number
  promotionId?: Id
  subPromotionId?: Id
  spellId?: Id
  isVirtualGoodsIn?: string
  isShowOfflineBuyGoods?: number
  state?: number
  pageSize?: number
}

/** Loads the shop's goods that can take part in an activity. */
export const goodsSeckillGoodsList = get('v3/goods/seller/mobile/goodsSeckill/goodsList')<
  PickerFilter,
  Listing<ActivityGoods>
>
export const usualGoodsList = get('v3/goods/seller/goodsSeckill/goodsList')<
  { searchType: string; usualId: number; pageSize: number },
  Listing<ActivityGoods>
>
