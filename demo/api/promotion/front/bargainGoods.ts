/*
 * Lists the bargain offers and tells how many pieces of a product the member may still buy. The
 * list reshapes the rows from `offersOf`, and the limit is worked out from the orders in `world`.
 */
import type * as calls from '@/api/promotion/front/bargainGoods'
import { offersOf } from '../../../areas/ads/offers'
import { limitIn } from '../../../areas/promotion/promotions'
import { paged, sameId, type Answers } from '../../../core'

// A bargain is an activity of type 106, and its `id` is the activity's `promotionId`.
export default {
  'GET v3/promotion/front/bargainGoods/list': (call) => {
    // An activity without a `bargainType` counts as type 2.
    const offers = offersOf(
      call,
      (one) => one.promotionType === 106 && sameId(one.bargainType ?? 2, call.data.bargainType),
    )
    return paged(
      call,
      offers.map(({ row, formerPrice, price, left, limit }) => ({
        ...{ ...row, id: row.promotionId, status: row.state },
        ...{ marketPrice: formerPrice, productPrice: price, productStock: left, limitNum: limit },
      })),
    )
  },
  'GET v3/promotion/front/bargainGoods/getLimitNum': ({ world, data, guest }) => {
    const activity = world.activities.find(({ promotionId }) => sameId(promotionId, data.bargainGoodsId))
    const limit = limitIn(activity, Number(data.productId))
    if (!limit) return { limitNum: 0 }
    // Adds up the pieces of this product bought in this activity, leaving out orders in state 0.
    const bought = world.orders
      .filter(({ memberId, orderState }) => memberId === guest()?.memberId && orderState !== 0)
      .flatMap(({ lines }) => lines)
      .filter(
        ({ promotionId, productId }) => promotionId === activity!.promotionId && sameId(productId, data.productId),
      )
      .reduce((sum, { productNum }) => sum + productNum, 0)
    // Returns -1 when the limit is used up, because 0 already means that there is no limit. With a
    // limit of 5, 3 bought pieces give 2, and 5 or more give -1.
    return { limitNum: bought < limit ? limit - bought : -1 }
  },
} satisfies Answers<typeof calls>
