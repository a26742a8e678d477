/*
 * Lists seckill offers with their sales progress. With 30 sold and 10 left, the stock is 40 and
 * the progress 75%. With nothing left it is 100% without dividing, which also covers an offer with
 * no stock at all.
 */
import type * as calls from '@/api/promotion/front/seckillOverview'
import { offersOf } from '../../../areas/ads/offers'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/promotion/front/seckill/storeGoodsOverview': (call) =>
    paged(
      call,
      offersOf(call, ({ promotionType }) => promotionType === 104).map(
        ({ row, formerPrice, price, left, limit, sold }) => ({
          ...{ ...row, productPrice: formerPrice, seckillPrice: price, upperLimit: limit },
          ...{ buyQuantity: sold, remainingStock: left, seckillStock: sold + left, productStock: left },
          secKillProgress: `${left ? Math.floor((100 * sold) / (sold + left)) : 100}%`,
        }),
      ),
    ),
} satisfies Answers<typeof calls>
