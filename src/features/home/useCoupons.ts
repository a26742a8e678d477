import { shallowRef } from 'vue'
import { couponCouponCenter, couponOneTouchReceiveCoupon, type CentreCoupon } from '@/api/promotion/front/coupon'
import { usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, reportFailure, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

const FOR_HOME = 10
const ALL = 1000
/** Set when the member has closed all coupons. Each start of the app removes it. */
const SEEN = memberStorage('hasPopup')

/** Offers a member the coupons of the home tab, one after the other. */
export function useCoupons() {
  const page = usePage()
  const couponList = shallowRef<(CentreCoupon & { isOpen: boolean })[]>([])
  const showCouponPopup = shallowRef(false)

  const open = (coupons: CentreCoupon[], at: number) =>
    (couponList.value = coupons.map((coupon, index) => ({ ...coupon, isOpen: index === at })))

  const offer = useLoad(() => dataOf(couponCouponCenter({ publishType: FOR_HOME, pageSize: ALL, isSelected: false })), {
    immediate: false,
    report: sayNothing,
    onLoad({ couponList: coupons }) {
      if (!coupons?.length) showCouponPopup.value = false
      if (!coupons?.length || storage.get(SEEN)) return
      open(coupons, 0)
      showCouponPopup.value = true
    },
  })
  const offerCoupons = () => void (showCouponPopup.value || storage.get(SEEN) || offer.reload())

  function hide_popup(index: number) {
    open(couponList.value, index + 1)
    if (index + 1 < couponList.value.length) return
    showCouponPopup.value = false
    storage.set(SEEN, true)
  }

  const oneTouchReceiveCoupon = useSubmit(
    async () => {
      await page.wait(accepted(couponOneTouchReceiveCoupon()), { text: '领取中' })
      toast('领取成功')
      showCouponPopup.value = false
    },
    {
      report(failure) {
        reportFailure(failure)
        // The coupons may have arrived in spite of the failure. Reloading removes those from the offer.
        void offer.reload()
      },
    },
  )

  return { couponList, showCouponPopup, offerCoupons, hide_popup, oneTouchReceiveCoupon }
}
