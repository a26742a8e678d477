import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type { PromotedGoods } from './spreaderGoods'

/** Response code for a member who is not a promoter. */
export const NO_PROMOTER = 269

export interface PromoterShop {
  memberAvatar?: string
  memberName: string
  goodsNumber: number
  shareLink?: string
  /** Whether the viewer is the promoter who owns this shop. */
  isSelf?: boolean
}

/** Returns the promoter shop of `spreaderMemberId`, by default the member's own. */
export const spreaderStoreStore = get('v3/spreader/front/spreaderStore/store')<{ spreaderMemberId?: Id }, PromoterShop>

/** `queryType`: 1 the shop's goods, 2 their ranking. */
export const spreaderStoreList = get('v3/spreader/front/spreaderStore/list')<
  { current: number; queryType: number; spreaderMemberId?: Id },
  Listing<PromotedGoods>
>

/** Adds goods to the member's own promoter shop. If `isCollect` is false, removes them. Ids are joined by ",". */
export const spreaderStoreEdit = post('v3/spreader/front/spreaderStore/edit')<{
  spreaderGoodsIds: Id
  isCollect: boolean
  productIds?: Id
}>
