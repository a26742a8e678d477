import type { MemberCoupon } from '@/api/promotion/types'

/** The query of the goods list for which a coupon holds. */
export function couponGoodsQuery({ storeId, useType, goodsIds, cateIds }: MemberCoupon): Record<string, unknown> {
  return {
    source: 'coupon',
    ...(Number(storeId) > 0 && { storeId }),
    ...(Number(useType) === 2 && goodsIds && { goodsIds }),
    ...(Number(useType) === 3 && cateIds && { categoryId: cateIds }),
    pageFromCoupon: true,
  }
}
