/*
 * Joins activities with their goods into offer rows for the shop that the request's storeId names.
 * An activity with several goods yields several rows, and the caller's predicate picks the kinds
 * of activity. State and remaining stock are worked out at each call, so nothing here is stored.
 */
import { sameId, timeText, type Ask } from '../../core'
import { goodsIn, limitIn, stockIn } from '../promotion/promotions'
import type { Activity } from '../promotion/records'

/** Returns a shop's goods in visible activities: first the running ones, then the upcoming, then the past. */
export function offersOf({ world, data }: Ask, isWanted: (activity: Activity) => boolean) {
  const now = timeText()
  const rows = world.activities
    .filter((activity) => isWanted(activity) && !activity.mark && !activity.isDeleted)
    .flatMap((activity) => goodsIn(world, activity).map((one) => ({ ...one, activity })))
    .filter(({ goods }) => goods.state === 3 && sameId(goods.storeId, data.storeId))
    .map(({ activity, goods: { goodsId, goodsName, mainImage }, product }) => {
      const { promotionId, promotionType, startTime, endTime } = activity
      const { productId, productPrice } = product
      // Times are texts that sort by date, so plain comparison works. The end is exclusive: at
      // exactly endTime the state is already 3.
      const state = now < startTime ? 1 : now < endTime ? 2 : 3
      return {
        row: { productId, goodsId, goodsName, mainImage, promotionId, promotionType, startTime, endTime, state },
        formerPrice: productPrice,
        price: activity.prices[productId],
        left: Math.min(stockIn(activity, productId), product.productStock),
        limit: limitIn(activity, productId),
        sold: activity.saleNum,
      }
    })
  return [2, 1, 3].flatMap((state) => rows.filter(({ row }) => row.state === state))
}
