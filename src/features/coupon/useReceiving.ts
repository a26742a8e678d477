import type { CentreCoupon } from '@/api/promotion/front/coupon'
import { useReceiveCoupon } from '@/components/coupon/useReceiveCoupon'
import { router, usePage } from '@/platform/page'
import { isOutcomeUnknown, reportFailure } from '@/utils/request'

/** Receiving on a page of offers. Every tap is sent: a member takes several coupons without waiting for each. */
export function useReceiving(reload: () => unknown) {
  const page = usePage()
  const { take, drawn } = useReceiveCoupon<CentreCoupon>({
    answered(_, taken) {
      void reload()
      if (taken) router.pages.forEach((open) => open !== page && open.invalidate())
    },
  })
  function report(failure: unknown) {
    reportFailure(failure)
    // It may have been received all the same.
    if (isOutcomeUnknown(failure)) void reload()
  }
  return { receive: (coupon: CentreCoupon) => take(coupon).catch(report), drawn }
}
