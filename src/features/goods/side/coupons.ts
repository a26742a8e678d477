import type { Amount } from '@/utils/types'
import { isUsual, promotion } from '../activity'
import type { GoodsState } from '../state'

/** The price from which the best coupon is worked out, where it is not the product's ordinary one. */
export function couponBase(state: GoodsState): Amount | undefined {
  const { promotionId, promotionType, secKillInfo, preSellInfo, pinInfo, ladderInfo, calendarData, product } = state
  if (promotionId && promotionType === promotion.SECKILL) return secKillInfo?.seckillPrice
  if (promotionType === promotion.PRESALE) return preSellInfo?.presellPrice
  if (isUsual(secKillInfo)) return secKillInfo!.seckillPrice
  if (promotionId && promotionType === promotion.PIN)
    return Number(pinInfo?.leaderPrice) || (pinInfo?.spellPrice ?? undefined)
  if (promotionId && promotionType === promotion.LADDER) return ladderInfo?.advanceDeposit
  // The backend knows the product, but not the days that the buyer has chosen.
  return calendarData.length ? product?.productPrice : undefined
}
