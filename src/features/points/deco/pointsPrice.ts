import type { IntegralGoods } from '@/api/integral/front/mall'

/** Longer pairs of prices do not fit on a card. */
const LONGEST = 14

const costs = (price: IntegralGoods['cashPrice']) => !!Number(price)

/** What one piece costs, as a card shows it: points, money or both. */
export function pointsPrice({ integralPrice, cashPrice }: IntegralGoods) {
  const tooLong = `${integralPrice ?? ''}${cashPrice ?? ''}`.length > LONGEST
  return {
    points: costs(integralPrice) ? String(integralPrice) : '',
    cash: costs(cashPrice) ? `¥${tooLong ? '...' : Number(cashPrice).toFixed(2)}` : '',
  }
}
