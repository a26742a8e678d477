import { shallowRef } from 'vue'
import { memberGetInfo } from '@/api/member/front/member'
import { couponCouponCenter, couponOneTouchReceiveCoupon, type CentreCoupon } from '@/api/promotion/front/coupon'
import { storage } from '@/platform/storage'
import { loading, toast } from '@/platform/ui'
import { useStore } from '@/store'
import { isOk } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

const FOR_HOME = 10
const ALL = 1000
/** Seen to the end; a new start of the app forgets it. */
const SEEN = 'hasPopup'

const nothing = () => undefined

/** The coupons that the home tab offers a member, one after the other. */
export function useCoupons() {
  const store = useStore()
  const couponList = shallowRef<(CentreCoupon & { isOpen: boolean })[]>([])
  const showCouponPopup = shallowRef(false)

  const open = (coupons: CentreCoupon[], at: number) =>
    (couponList.value = coupons.map((coupon, index) => ({ ...coupon, isOpen: index === at })))

  async function isKnown() {
    if (storage.get('USER_INFO')?.memberId) return true
    const answer = await memberGetInfo().catch(nothing)
    if (isOk(answer)) store.setUserCenterData({ ...answer!.data, msgNum: store.userCenterData.msgNum })
    return isOk(answer)
  }

  async function offerCoupons() {
    if (showCouponPopup.value || storage.get(SEEN) || !(await isKnown())) return
    const answer = await couponCouponCenter({ publishType: FOR_HOME, pageSize: ALL, isSelected: false }).catch(nothing)
    const coupons = isOk(answer) && answer!.data?.couponList
    if (!coupons || !coupons.length || storage.get(SEEN)) return
    open(coupons, 0)
    showCouponPopup.value = true
  }

  function hide_popup(index: number) {
    open(couponList.value, index + 1)
    if (index + 1 < couponList.value.length) return
    showCouponPopup.value = false
    storage.set(SEEN, true)
  }

  const oneTouchReceiveCoupon = useSubmit(async () => {
    const answer = await couponOneTouchReceiveCoupon().finally(loading('领取中'))
    if (!isOk(answer)) throw answer
    toast('领取成功')
    showCouponPopup.value = false
  })

  return { couponList, showCouponPopup, offerCoupons, hide_popup, oneTouchReceiveCoupon }
}
