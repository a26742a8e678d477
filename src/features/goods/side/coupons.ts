import type { Amount } from '@/utils/types'
import { isUsual, promotion } from '../activity'
import type { GoodsState } from '../state'

/** Returns the price from which the backend calculates the best coupon, or undefined for the product's usual price. */
export function couponBase(state: GoodsState): Amount | undefined {
  const { promotionId, promotionType, secKillInfo, preSellInfo, pinInfo, ladderInfo, calendarData, product } = state
  if (promotionId && promotionType === promotion.SECKILL) return secKillInfo?.seckillPrice
  if (promotionType === promotion.PRESALE) return preSellInfo?.presellPrice
  if (isUsual(secKillInfo)) return secKillInfo!.seckillPrice
  if (promotionId && promotionType === promotion.PIN)
    return Number(pinInfo?.leaderPrice) || (pinInfo?.spellPrice ?? undefined)
  if (promotionId && promotionType === promotion.LADDER) return ladderInfo?.advanceDeposit
  // The price of a stay depends on the chosen days, which the backend does not know here.
  return calendarData.length ? product?.productPrice : undefined
}
