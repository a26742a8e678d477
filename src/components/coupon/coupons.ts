import type { CouponInfo, MemberCoupon, ShopCoupon } from '@/api/promotion/front/coupon'
import type { Amount } from '@/utils/types'

/** Returns the query that opens the list of goods for which the coupon is valid. */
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

/** Values of `couponType`: discount coupon (折扣券), and coupon whose amount is drawn when it is taken (随机金额券). */
export const [DISCOUNT_COUPON, RANDOM_COUPON] = [2, 3]

/** Returns a discount in 折 (8折: the buyer pays 80%). Some responses have percent: 85 means 8.5折. */
export const tenthsToPay = (discount: Amount) => (Number(discount) > 10 ? Number(discount) / 10 : discount)

/** Whether a random coupon has no amount yet. The highest possible amount is shown instead. */
export const isUndrawn = (coupon: CouponInfo & Pick<ShopCoupon, 'randomMax' | 'useState'>) =>
  Number(coupon.couponType) === RANDOM_COUPON && !!coupon.randomMax && !(coupon.useState && Number(coupon.publishValue))

export interface CouponButton {
  text: string
  /** Missing if nothing can be done with the coupon. 'choose' and 'chosen' are for coupons of an order. */
  act?: 'take' | 'use' | 'choose' | 'chosen'
  /** Small text below the button. */
  note?: string
}

/** Buttons by state of the offer: 1 can be taken, 2 already taken, 3 none left. */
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
