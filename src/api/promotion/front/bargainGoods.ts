import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export const bargainGoodsGetLimitNum = get('v3/promotion/front/bargainGoods/getLimitNum')<
  { productId: Id; bargainGoodsId: string },
  { limitNum?: number | string } | null
>
