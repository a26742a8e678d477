import { cents } from '../../core'
import type { World } from '../../world'
import { secondsUntil } from '../goods/goods'
import type { Product } from '../goods/records'
import type { Order } from '../order/records'
import { ladderLevels } from './promotions'
import type { Activity, LadderGroup, Presale } from './records'

/* Presale (预售) and ladder group (阶梯团): a deposit now, the balance later. Amounts are cents unless noted. */

export const isStaged = (activity?: Activity): activity is Presale | LadderGroup =>
  activity?.promotionType === 105 || (activity?.promotionType === 103 && activity.type === 1)

/** Returns a presale's deposit in yuan. Both amounts are 0 if the whole price is paid at once. */
export const depositOf = ({ deposits }: Presale, { productId }: Pick<Product, 'productId'>) =>
  deposits[productId] ?? { firstMoney: 0, firstExpand: 0 }

/** Returns the prices of one piece. `expand` is what the deposit counts for, `balance` the rest of `price`. */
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

/** Returns when the balance can be paid, in seconds from now. */
export function balanceWindow(activity: Presale | LadderGroup) {
  const startsIn = secondsUntil(activity.remainStartTime)
  return { startsIn, endsIn: secondsUntil(activity.remainEndTime), isOpen: startsIn === 0 }
}
