import { shallowRef } from 'vue'
import { couponReceiveCoupon, type TakenCoupon } from '@/api/promotion/front/coupon'
import { toast } from '@/platform/ui'
import { dataOf, Refusal, type Report } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { RANDOM_COUPON } from './coupons'

interface Options<Coupon> {
  /** The backend has given or refused it: the list that offered it is out of date. A random one comes with its amount. */
  answered: (coupon: Coupon, taken: boolean) => unknown
  cartType?: () => number | undefined
  report?: Report
  success?: string
}

/** Takes a coupon for the member. `drawn` is what a random one turned out to be, for `CouponResult.vue`. */
export function useReceiveCoupon<Coupon extends { couponId: Id; couponType: Id }>({
  answered,
  cartType,
  report,
  success = '领取成功!',
}: Options<Coupon>) {
  const drawn = shallowRef<TakenCoupon | null>(null)

  /** Sends every time, and throws its failure. */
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
