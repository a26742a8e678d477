import { cents } from '../../core'
import type { World } from '../../world'
import { secondsUntil } from '../goods/goods'
import type { Product } from '../goods/records'
import type { Order } from '../order/records'
import { ladderLevels } from './promotions'
import type { Activity, LadderGroup, Presale } from './records'

/* Presale and ladder group: a deposit now, the balance later. Amounts are whole cents. */

export const isStaged = (activity?: Activity): activity is Presale | LadderGroup =>
  activity?.promotionType === 105 || (activity?.promotionType === 103 && activity.type === 1)

/** What one piece costs: deposit, what it counts for, balance, and the whole price. */
export function stagePrices(activity: Presale | LadderGroup, product: Product) {
  const deposit = cents(activity.promotionType === 103 ? activity.firstMoney : activity.advanceDeposit)
  const expand = activity.promotionType === 103 ? Math.max(deposit, cents(activity.firstExpand)) : deposit
  const price = cents(
    activity.promotionType === 103 ? activity.prices[product.productId] : ladderLevels(activity, product).currentPrice,
  )
  return { deposit, expand, price, balance: price - expand }
}

export const activityOfOrder = ({ activities }: World, { promotionId }: Pick<Order, 'promotionId'>) =>
  promotionId ? activities.find((one) => one.promotionId === promotionId) : undefined

/** When the balance of a staged order may be paid, in seconds from now. */
export function balanceWindow(activity: Presale | LadderGroup) {
  const startsIn = secondsUntil(activity.remainStartTime)
  return { startsIn, endsIn: secondsUntil(activity.remainEndTime), isOpen: startsIn === 0 }
}
