import type { ConfirmRecord, OrderCoupon } from '@/api/business/front/orderOperate'
import type { Query } from '@/platform/page'
import type { Amount, Id } from '@/utils/types'

export interface Chosen {
  code: string
  discount?: Amount
}
const NONE: Chosen = { code: '' }

/** Coupons of a payment. `groups` has those of each shop, `store` and `platform` are shown in the two coupon rows. */
export interface Coupons {
  groups: { storeId: Id; storeCouponCode: string; offers: OrderCoupon[] }[]
  store: Chosen
  platform: Chosen
}

export const withoutCoupons = ({ groups }: Pick<Coupons, 'groups'>): Coupons => ({
  groups: groups.map((group) => ({ ...group, storeCouponCode: '' })),
  store: NONE,
  platform: NONE,
})

function applied(offers?: OrderCoupon[]): Chosen {
  const coupon = offers?.find(({ checked }) => Number(checked) === 1)
  return coupon ? { code: coupon.couponCode, discount: coupon.discount } : NONE
}

/**
 * Returns the coupons after pricing. A new amount (`source` 1) updates only `groups`, a new choice (2) all fields. The
 * backend may apply a shop's coupon by itself. The order must contain its code, or the buyer pays more than was shown.
 */
export function pricedCoupons(asked: Coupons, answer: ConfirmRecord, source: 1 | 2): Coupons {
  const answered = answer.storeGroupList ?? []
  if (source === 1) {
    const groups = answered.map(({ storeId, availableCouponList }) => ({
      storeId,
      storeCouponCode: applied(availableCouponList).code,
      offers: availableCouponList ?? [],
    }))
    return { ...asked, groups }
  }
  const chosen = asked.groups.map((_, at) => applied(answered[at]?.availableCouponList))
  return {
    groups: asked.groups.map((group, at) => ({ ...group, storeCouponCode: chosen[at].code })),
    store: chosen.at(-1) ?? NONE,
    platform: asked.platform.code ? applied(answer.availableCouponList) : NONE,
  }
}

/** Returns the fields that pricing and submit share. One piece costs 0.01, so the quantity is the amount in cents. */
export const orderFields = (productId: string | undefined, cents: number, { groups, platform }: Coupons) => ({
  platformCouponCode: platform.code,
  storeInfoList: groups.map(({ storeId, storeCouponCode }) => ({
    invoiceId: '',
    invoiceContent: '',
    remark: '',
    storeCouponCode,
    storeId,
  })),
  productId,
  number: cents,
  isCart: false,
  isAloneBuy: false,
})

export const couponsOf = ({ platformCouponCode, storeInfoList }: ReturnType<typeof orderFields>) =>
  [platformCouponCode, ...storeInfoList.map(({ storeCouponCode }) => storeCouponCode)].filter(Boolean)

export function originFields({
  isJinGang,
  zhuangTiIds = '',
  navigationId = '',
  promotionId = '',
  promotionType,
}: Query) {
  const ids = zhuangTiIds.split(',')
  return {
    ...(isJinGang && { decoId: ids[3] ?? ids.at(-1), navigationId }),
    promotionId,
    ...(promotionType && { promotionType }),
  }
}
