/*
 * Runs one payment whose order, kind and caller come from the page's query. `toPay` logs in, asks
 * the backend for payment data and opens the payment dialog; `toClk` or `toExit` then leaves the
 * mini program. The two halves meet in `backParams`: `pay` notes there that a payment was tried
 * and whether it succeeded, and `toClk` hands that on.
 */
import { reactive, ref } from 'vue'
import { orderPayDoPay, orderPayLcgPayInfo, orderPayPayExpressFee } from '@/api/business/front/orderPay'
import { integralOrderPayDoPay, integralOrderPayLcgPayInfo } from '@/api/integral/front/orderPay'
import { miniRuntime } from '@/platform/miniProgram'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, Refusal } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

const IOS = 3

interface BackParams {
  isToPay: 0 | 1
  isPayOk: boolean
  giftOrderType?: 2
  mobileType?: string | number
}

const logged = (step: Promise<void>) => void step.catch((error) => console.warn('mini program:', error))

/** Pays a custody order (银行存管) in the mini program, and reports to the app or mini program that opened it. */
export function useMiniPay(isOrtherMp: boolean) {
  const { query } = usePage()
  const { paySn = '' } = query
  const mobileType = query.mobileType || 1
  const isGift = Number(query.isLiPin) === 1
  const isPoints = Number(query.isJiFen) === 1
  // A `giftId` counts only together with `isLiPin=1`. Otherwise it becomes undefined, and `pay`
  // does not choose the freight request.
  const giftId = (isGift && query.giftId) || undefined

  const baseInfo = useLoad(() =>
    dataOf((isPoints ? integralOrderPayLcgPayInfo : orderPayLcgPayInfo)({ paySn, giftId })),
  )
  const backParams = reactive<BackParams>({ isToPay: 0, isPayOk: false })
  const isToApp = ref(false)

  async function pay() {
    backParams.isToPay = 1
    const code = await miniRuntime.login()
    const send = giftId ? orderPayPayExpressFee : isPoints ? integralOrderPayDoPay : orderPayDoPay
    const { actionType, payData } = await dataOf(
      send({ payType: 'MINIAPP', payMethod: 'wx', paySn, giftId, payChannelType: 1, code, codeSource: 1 }),
    )
    // Any truthy `actionType` ends the attempt without a payment dialog or a toast, and `isPayOk`
    // stays as it was.
    if (actionType) return
    const { timeStamp, nonceStr, package: prepaid, paySign } = (typeof payData === 'object' && payData) || {}
    try {
      await miniRuntime.requestPayment({ timeStamp, nonceStr, package: prepaid, signType: 'MD5', paySign })
      // `Object.assign` ignores `false`, so `giftOrderType` is set only for a paid gift.
      Object.assign(backParams, { isPayOk: true }, isGift && { giftOrderType: 2 })
    } catch {
      toast('支付失败,请重试～')
    }
  }
  const toPay = useSubmit(pay, {
    report: (failure) => failure instanceof Refusal && toast(failure.message || '接口服务繁忙，请稍后重试！'),
  })

  const toExit = () => logged(miniRuntime.exit())

  function toClk({ reports = true } = {}) {
    backParams.mobileType = mobileType
    isToApp.value = true
    if (reports) logged(miniRuntime.launchApp(JSON.stringify(backParams)))
    // With `mobileType` 3 the call ends after the report, neither going back nor exiting.
    if (Number(mobileType) === IOS) return
    if (isOrtherMp) logged(miniRuntime.navigateBack({ code: 200, data: { ...backParams } }))
    else toExit()
  }

  return { baseInfo, backParams, isToApp, toPay, toClk, toExit }
}
