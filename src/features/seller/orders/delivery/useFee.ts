import { watch } from 'vue'
import {
  mobileDisparkCityCheckDisparkCityOpen,
  mobileFreightSpecGetPriceByAddress,
  type FreightSpec,
} from '@/api/travel/seller/courier'
import type { Place } from '@/components/region/regionTree'
import { usePage } from '@/platform/page'
import { modal } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, isUnclear, sayNothing } from '@/utils/request'
import { until } from '@/utils/until'
import { pickedRegion, type DeliveryForm } from './form'

const answersTap = { immediate: false, renews: false, report: sayNothing }

interface Way {
  cargo?: FreightSpec
  receiverAddress: string
  isWanted: boolean
}

/** Where the platform's courier fetches the goods, and what he takes for the way. */
export function useFee(form: DeliveryForm, way: () => Way) {
  const page = usePage()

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
      ...answersTap,
      // A fee that was typed since stays.
      onLoad: ({ price }) => form.payAmount === feeBefore && (form.payAmount = price),
    },
  )
  watch(
    [() => way().cargo?.id, () => way().receiverAddress, () => form.region?.addressAll, () => way().isWanted],
    (all) => {
      if (all.every(Boolean)) return void estimate.reload()
      estimate.cancel()
      estimate.data = undefined
    },
  )

  /** The newest place that was not in question. */
  let former: DeliveryForm['region']
  const served = useLoad(
    () => dataOf(mobileDisparkCityCheckDisparkCityOpen({ deliverCityCode: form.region!.cityCode })),
    {
      ...answersTap,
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

  /** The fee in the form is that of a former way. */
  const isLost = () => estimate.failed && isUnclear(estimate.failure) && form.payAmount === estimate.data?.price

  /** For a tap that pays: false when the address that stood there has been taken back, or the page left meanwhile. */
  async function isSettled(address?: string) {
    if (isLost()) void estimate.reload()
    await page.wait(until(() => !served.loading && !estimate.loading))
    if (!page.isTop || form.region?.addressAll !== address) return false
    if (isLost()) throw estimate.failure
    return true
  }

  return { estimate, moveTo, isSettled }
}
