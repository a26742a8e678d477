import { refuse, sameId, type Ask } from '../../core'
import { productOf } from '../goods/find'
import { isOver, isRunning, secondsUntil, takesPart } from '../goods/goods'
import { limitIn } from './promotions'
import type { Activity } from './records'

/** Finds the requested activity and product. `common` has the fields that the goods page reads for every type. */
export function askedActivity<Type extends Activity['promotionType']>({ world, data }: Ask, promotionType: Type) {
  const activity = world.activities.find(
    (one): one is Extract<Activity, { promotionType: Type }> =>
      one.promotionType === promotionType && sameId(one.promotionId, data.promotionId),
  )
  const found = productOf(world, data.productId)
  if (!activity || activity.mark || !found || !takesPart(activity, found.product)) refuse(255, '活动不存在或已结束')
  const { product } = found
  const { promotionId, startTime, endTime, saleNum, prices }: Activity = activity
  const starts = !isRunning(activity) && !isOver(activity)
  return {
    activity,
    product,
    price: prices[product.productId] ?? product.productPrice,
    /** 1 announced, 2 running, 3 over. */
    state: starts ? 1 : isOver(activity) ? 3 : 2,
    common: {
      promotionId,
      goodsId: product.goodsId,
      productId: product.productId,
      productPrice: product.productPrice,
      startTime,
      endTime,
      /** Seconds until the end, except for an announced seckill (104): until its start. */
      distanceEndTime: secondsUntil(starts && promotionType === 104 ? startTime : endTime),
      saleNum,
      buyLimit: limitIn(activity, product.productId),
    },
  }
}
