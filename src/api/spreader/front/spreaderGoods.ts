import { get } from '@/api/call'
import type { SpreaderGoods } from '@/api/goods/front/goods'
import type { Listing, Pagination } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface PromotedGoods extends SpreaderGoods {
  spreaderGoodsId: Id
  /** Promoter's commission for one piece. */
  commission: Amount
  /** Whether the member's own promoter shop already has this product. */
  isJoinStore?: boolean
  /** Commission earned with this product so far. Only in the list of a promoter's shop. */
  commissionSum?: Amount | null
}

export interface GoodsLabel {
  labelId: Id
  labelName: string
}

/** Returns all labels or, with a `labelId`, the goods of that label. */
export const spreaderGoodsList = get('v3/spreader/front/spreaderGoods/list')<
  { labelId?: Id; current?: number; pageSize?: number },
  { labelList?: GoodsLabel[] | null; goodsList?: PromotedGoods[] | null; pagination?: Pagination | null }
>

/** `sort`: 0 default, 1 sales, 2 lowest price, 3 highest price, 4 lowest commission, 5 highest commission. */
export const spreaderGoodsSearchList = get('v3/spreader/front/spreaderGoods/searchList')<
  { current: number; sort: number; labelId?: Id; goodsName?: string },
  Listing<PromotedGoods>
>

export const spreaderGoodsShare = get('v3/spreader/front/spreaderGoods/share')<
  { productId: Id; spreaderGoodsId?: Id },
  { shareLink: string }
>
