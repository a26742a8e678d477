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

/** In yuan; nothing where the whole price is paid at once. */
export const depositOf = ({ deposits }: Presale, { productId }: Pick<Product, 'productId'>) =>
  deposits[productId] ?? { firstMoney: 0, firstExpand: 0 }

/** What one piece costs: deposit, what it counts for, balance, and the whole price. */
export function stagePrices(activity: Presale | LadderGroup, product: Product) {
  const { firstMoney, firstExpand } =
    activity.promotionType === 103
      ? depositOf(activity, product)
      : { firstMoney: activity.advanceDeposit, firstExpand: 0 }
  const deposit = cents(firstMoney)
  const expand = Math.max(deposit, cents(firstExpand))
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
