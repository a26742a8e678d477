import type { CentreCoupon } from '@/api/promotion/front/coupon'
import { useReceiveCoupon } from '@/components/coupon/useReceiveCoupon'
import { router, usePage } from '@/platform/page'
import { isOutcomeUnknown, reportFailure } from '@/utils/request'

/** Receives coupons. Each tap sends a request, so that a member can take several without waiting. */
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
    // The member may have received the coupon although the response was lost.
    if (isOutcomeUnknown(failure)) void reload()
  }
  return { receive: (coupon: CentreCoupon) => take(coupon).catch(report), drawn }
}
