import type { CouponInfo, MemberCoupon, ShopCoupon } from '@/api/promotion/front/coupon'
import type { Amount } from '@/utils/types'

/** The query of the goods list for which a coupon holds. */
export function couponGoodsQuery(
  coupon: Pick<MemberCoupon, 'storeId' | 'useType' | 'goodsIds' | 'cateIds'>,
): Record<string, unknown> {
  const { storeId, useType, goodsIds, cateIds } = coupon
  return {
    source: 'coupon',
    ...(Number(storeId) > 0 && { storeId }),
    ...(Number(useType) === 2 && goodsIds && { goodsIds }),
    ...(Number(useType) === 3 && cateIds && { categoryId: cateIds }),
    pageFromCoupon: true,
  }
}

/** The `couponType` of one that gives a discount, and of one whose amount is drawn when it is taken. */
export const [DISCOUNT_COUPON, RANDOM_COUPON] = [2, 3]

/** A discount in 折: some answers have the percent that is paid, as the shop wrote it. */
export const zheOf = (discount: Amount) => (Number(discount) > 10 ? Number(discount) / 10 : discount)

/** Until the member has got his own amount, a random coupon shows the most that it can be. */
export const isUndrawn = (coupon: CouponInfo & Pick<ShopCoupon, 'randomMax' | 'useState'>) =>
  Number(coupon.couponType) === RANDOM_COUPON && !!coupon.randomMax && !(coupon.useState && coupon.publishValue)

export interface CouponButton {
  text: string
  /** Without one there is nothing left to do; 'choose' and 'chosen' are for an order. */
  act?: 'take' | 'use' | 'choose' | 'chosen'
  /** Stands below the button. */
  note?: string
}

/** By what is left of an offer for the member: 1 can be taken, 2 already taken, 3 none left. */
export const OFFER_BUTTONS: Record<number, CouponButton> = {
  1: { text: '立即领取', act: 'take' },
  2: { text: '已领' },
  3: { text: '已抢完' },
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
