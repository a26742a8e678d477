import type { ShopCoupon } from '@/api/promotion/front/coupon'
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

export interface CouponButton {
  text: string
  /** Without one there is nothing left to do. */
  act?: 'take' | 'use'
}

const NONE_LEFT = 3
const HELD: Record<number, CouponButton> = {
  1: { text: '去使用', act: 'use' },
  2: { text: '已使用' },
  3: { text: '已过期' },
}

export function couponButton({ isReceive, useState }: Pick<ShopCoupon, 'isReceive' | 'useState'>): CouponButton | null {
  if (Number(isReceive) === NONE_LEFT) return { text: '已抢光' }
  if (![1, 2].includes(Number(isReceive))) return null
  return HELD[Number(useState)] ?? { text: '立即领取', act: 'take' }
}
