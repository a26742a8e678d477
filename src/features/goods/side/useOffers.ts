/*
 * Loads what lowers the price of the goods: coupons, discounts and the estimate after the best
 * coupon. Coupons and discounts load with each goods response, and the page waits for them. The
 * estimate runs separately through a watcher, because it depends on the current product and on
 * activity prices that may arrive later. It ends up in `state.finalPrice`, while the lists are
 * returned.
 */
import { computed, reactive, ref, watch } from 'vue'
import { goodsActivityList } from '@/api/goods/front/goods'
import { couponQueryBestCoupon, couponStoreCouponList } from '@/api/promotion/front/coupon'
import { useLoad } from '@/utils/load'
import { dataOf, reportRefusal, rowsOf, sayNothing } from '@/utils/request'
import { isSettling } from '../popup'
import type { GoodsPage } from '../state'
import { couponBase } from './coupons'

export type Offers = ReturnType<typeof useOffers>

/** Loads the shop's coupons, its discounts for large orders, and the estimated price after the best coupon. */
export function useOffers({ state, onLoaded }: GoodsPage) {
  const coupons = useLoad(
    async () => {
      const storeId = state.goodsData?.storeInf?.storeId ?? ''
      // Undefined leaves the size open; otherwise only the first page of 10 coupons is requested.
      const pageSize = state.rules.unsizedCoupons ? undefined : 10
      const productId = state.rules.shopWideCoupons ? undefined : state.productId
      const data = await dataOf(couponStoreCouponList({ storeId, productId, current: 1, pageSize }), null)
      // "10.00" is shown as 10.
      return data?.list?.map((coupon) => ({ ...coupon, publishValue: Number(coupon.publishValue) }))
    },
    { immediate: false, report: reportRefusal },
  )

  const discounts = useLoad(() => rowsOf(goodsActivityList({ productId: state.productId })), {
    immediate: false,
    report: reportRefusal,
  })

  // The base price is read when the request starts, so it must not start before the activity
  // records are there. An answer without a price sets the estimate to null.
  const bestCoupon = useLoad(
    () => dataOf(couponQueryBestCoupon({ productId: state.productId, productPrice: couponBase(state) }), null),
    { immediate: false, report: sayNothing, onLoad: (best) => (state.finalPrice = best?.finalPrice ?? null) },
  )

  // Counts the goods responses. The watcher observes it, so each response restarts the estimate
  // even if the product and the settling state look unchanged.
  const loads = ref(0)
  onLoaded(() => {
    loads.value++
    return Promise.all([coupons.reload(), discounts.reload()])
  })
  // Wait until the product's price has loaded. An estimate for another price is outdated.
  watch([() => state.product, () => isSettling(state), loads], ([product, settling], [before]) => {
    // Going from a product at 20 to one at 18 clears the estimate at once. At an equal price the
    // old estimate stays until the next answer.
    if (product?.productPrice !== before?.productPrice) state.finalPrice = null
    // While prices are settling, a pending estimate is dropped; the watcher runs again when they
    // have settled.
    if (settling || state.rules.zonePrice) bestCoupon.cancel()
    else void bestCoupon.reload({ keep: false })
  })

  return reactive({
    couponList: computed(() => coupons.data ?? []),
    fullDisList: computed(
      () =>
        discounts.data?.filter(({ descriptionList }) => descriptionList?.length || state.rules.keepsEmptyOffers) ?? [],
    ),
    getCouponList: () => coupons.reload(),
  })
}
