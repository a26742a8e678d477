import type { MemberCoupon } from '@/api/promotion/front/coupon'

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
