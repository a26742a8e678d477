import { shallowRef } from 'vue'
import { couponReceiveCoupon, type TakenCoupon } from '@/api/promotion/front/coupon'
import { toast } from '@/platform/ui'
import { dataOf, Refusal, type Report } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { RANDOM_COUPON } from './coupons'

interface Options<Coupon> {
  /** Runs after the backend gave or refused the coupon, to reload the list. A random coupon now has its amount. */
  answered: (coupon: Coupon, taken: boolean) => unknown
  cartType?: () => number | undefined
  report?: Report
  success?: string
}

/** Takes a coupon (领取) for the member. `drawn` is the result of a random coupon, for `CouponResult.vue`. */
export function useReceiveCoupon<Coupon extends { couponId: Id; couponType: Id }>({
  answered,
  cartType,
  report,
  success = '领取成功!',
}: Options<Coupon>) {
  const drawn = shallowRef<TakenCoupon | null>(null)

  /** Sends a request on every call and throws failures. `receive` ignores second taps and reports failures. */
  async function take(coupon: Coupon) {
    try {
      const taken = await dataOf(couponReceiveCoupon({ couponId: coupon.couponId, cartType: cartType?.() }), null)
      toast(success)
      const lot = Number(coupon.couponType) === RANDOM_COUPON ? taken : null
      if (lot) drawn.value = lot
      await answered(lot ? { ...coupon, publishValue: lot.publishValue } : coupon, true)
    } catch (failure) {
      if (failure instanceof Refusal) void answered(coupon, false)
      throw failure
    }
  }

  return { receive: useSubmit(take, { report, each: ({ couponId }) => couponId }), take, drawn }
}
