import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type { PromotedGoods } from './spreaderGoods'

/** The answer to a member who is no promoter. */
export const NO_PROMOTER = 269

export interface PromoterShop {
  memberAvatar?: string
  memberName: string
  goodsNumber: number
  shareLink?: string
  /** The viewer is its promoter. */
  isSelf?: boolean
}

/** The member's own shop, unless another is named. */
export const spreaderStoreStore = get('v3/spreader/front/spreaderStore/store')<{ spreaderMemberId?: Id }, PromoterShop>

/** `queryType`: 1 the shop's goods, 2 their ranking. */
export const spreaderStoreList = get('v3/spreader/front/spreaderStore/list')<
  { current: number; queryType: number; spreaderMemberId?: Id },
  Listing<PromotedGoods>
>

/** Ids joined by ",". */
export const spreaderStoreEdit = post('v3/spreader/front/spreaderStore/edit')<{
  spreaderGoodsIds: Id
  isCollect: boolean
  productIds?: Id
}>
