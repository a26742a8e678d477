import { nextTick, watch } from 'vue'
import {
  mobileDisparkCityCheckDisparkCityOpen,
  mobileFreightSpecGetPriceByAddress,
  type FreightSpec,
} from '@/api/travel/seller/courier'
import type { Place } from '@/components/region/regionTree'
import { usePage } from '@/platform/page'
import { modal } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, isRefusal, isTransient, sayNothing } from '@/utils/request'
import { until } from '@/utils/until'
import { pickedRegion, type DeliveryForm } from './form'

interface Way {
  cargo?: FreightSpec
  receiverAddress: string
  isWanted: boolean
}

/** Checks whether the platform's courier serves the sender's address, and estimates the delivery fee. */
export function useFee(form: DeliveryForm, way: () => Way) {
  const page = usePage()

  /** The address before the check. The form returns to it if the new one is refused. */
  let former: DeliveryForm['region']
  const served = useLoad(
    () => dataOf(mobileDisparkCityCheckDisparkCityOpen({ deliverCityCode: form.region!.cityCode })),
    {
      immediate: false,
      renews: false,
      report(failure) {
        if (isRefusal(failure)) form.region = former
        else sayNothing(failure)
      },
      onLoad({ deliverCityOpenFlag }) {
        if (deliverCityOpenFlag) return
        form.region = former
        void modal({
          title: '温馨提示',
          content: '该地区暂无开放配送，请选择其它的发货方式，谢谢！',
          showCancel: false,
        })
      },
    },
  )
  function moveTo(places: Place[]) {
    if (!served.loading) former = form.region
    form.region = pickedRegion(places)
    void served.reload()
  }

  let feeBefore: DeliveryForm['payAmount']
  /** Whether the estimate may replace the fee. Leaving the field empty sets the number 1; a typed fee is a text. */
  const isUntouched = () => form.payAmount === feeBefore || form.payAmount === 1
  const estimate = useLoad(
    () => {
      feeBefore = form.payAmount
      return dataOf(
        mobileFreightSpecGetPriceByAddress({
          id: way().cargo!.id,
          destinationAddress: way().receiverAddress,
          startAddress: form.region!.addressAll,
        }),
      )
    },
    {
      immediate: false,
      renews: false,
      report(failure) {
        if (!isTransient(failure)) return sayNothing(failure)
        // Removes the estimate for the former route, so that the seller must enter a fee.
        if (form.payAmount === estimate.data?.price) form.payAmount = ''
        estimate.data = undefined
      },
      // Keeps a fee that was typed while the estimate was loading.
      onLoad: ({ price }) => isUntouched() && (form.payAmount = price),
    },
  )
  watch(
    [
      () => way().cargo?.id,
      () => way().receiverAddress,
      // While a new address is being checked, use the former one: if the new one is rejected, the fee stays as it was.
      () => (served.loading ? former : form.region)?.addressAll,
      () => way().isWanted,
    ],
    (all) => {
      if (all.every(Boolean)) return void estimate.reload()
      estimate.cancel()
      estimate.data = undefined
    },
  )

  /** Waits for address check and estimate. Returns false if the address was rejected or the user has left the page. */
  async function isSettled(address?: string) {
    await page.wait(until(() => !served.loading))
    // Lets the watcher above start the estimate for the new address.
    await nextTick()
    if (estimate.failed && !form.payAmount) void estimate.reload()
    await page.wait(until(() => !estimate.loading || !isUntouched()))
    return page.isTop && form.region?.addressAll === address
  }

  return { estimate, moveTo, isSettled }
}
