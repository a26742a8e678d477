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
import { dataOf, isTransient, sayNothing } from '@/utils/request'
import { until } from '@/utils/until'
import { pickedRegion, type DeliveryForm } from './form'

interface Way {
  cargo?: FreightSpec
  receiverAddress: string
  isWanted: boolean
}

/** Where the platform's courier fetches the goods, and what he takes for the way. */
export function useFee(form: DeliveryForm, way: () => Way) {
  const page = usePage()

  /** The newest place that was not in question. */
  let former: DeliveryForm['region']
  const served = useLoad(
    () => dataOf(mobileDisparkCityCheckDisparkCityOpen({ deliverCityCode: form.region!.cityCode })),
    {
      immediate: false,
      renews: false,
      report: sayNothing,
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
        // That of a former way is not taken for this one: he is asked for his own.
        if (form.payAmount === estimate.data?.price) form.payAmount = ''
        estimate.data = undefined
      },
      // A fee that was typed since stays.
      onLoad: ({ price }) => form.payAmount === feeBefore && (form.payAmount = price),
    },
  )
  watch(
    [
      () => way().cargo?.id,
      () => way().receiverAddress,
      // One that is taken back leaves the fee as it was.
      () => (served.loading ? former : form.region)?.addressAll,
      () => way().isWanted,
    ],
    (all) => {
      if (all.every(Boolean)) return void estimate.reload()
      estimate.cancel()
      estimate.data = undefined
    },
  )

  /** For a tap that pays: false when the address that stood there has been taken back, or the page left meanwhile. */
  async function isSettled(address?: string) {
    await page.wait(until(() => !served.loading))
    // By then the fee from there has been asked for.
    await nextTick()
    if (estimate.failed && !form.payAmount) void estimate.reload()
    await page.wait(until(() => !estimate.loading || form.payAmount !== feeBefore))
    return page.isTop && form.region?.addressAll === address
  }

  return { estimate, moveTo, isSettled }
}
