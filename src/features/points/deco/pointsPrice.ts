import type { IntegralGoods } from '@/api/integral/front/mall'

/** Prices with more characters than this do not fit on a card. */
const LONGEST = 14

const costs = (price: IntegralGoods['cashPrice']) => !!Number(price)

/** Returns the price of one piece for its card, in points, money or both. */
export function pointsPrice({ integralPrice, cashPrice }: IntegralGoods) {
  const tooLong = `${integralPrice ?? ''}${cashPrice ?? ''}`.length > LONGEST
  return {
    points: costs(integralPrice) ? String(integralPrice) : '',
    cash: costs(cashPrice) ? `¥${tooLong ? '...' : Number(cashPrice).toFixed(2)}` : '',
  }
}
