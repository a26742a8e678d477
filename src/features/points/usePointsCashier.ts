/*
 * Drives a points payment from loading the amount and the methods to sending the request.
 * `clickPay` passes a chain of guards, some of which wait, and then hands over to the shared
 * payment logic, which calls back to store the amount, clear the password or leave the page.
 * `chosen`, `payPwd` and `isLeaving` can change during those waits, so the moment at which each is
 * read matters.
 */
import { computed, ref, shallowRef } from 'vue'
import type { PayInfo, PayMethod } from '@/api/business/front/orderPay'
import {
  integralOrderPayDoPay,
  integralOrderPayPayInfo,
  integralOrderPayPayMethod,
  integralOrderPayPayPwdCheck,
} from '@/api/integral/front/orderPay'
import { useMethodChoice } from '@/features/payment/methodChoice'
import { payInMiniProgram, useBackParams } from '@/features/payment/miniProgram'
import { usePayment } from '@/features/payment/usePayment'
import { checkTyped, usePayPassword } from '@/features/payment/usePayPassword'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { isInCampusApp } from '@/utils/globalData'
import { useLoad } from '@/utils/load'
import { rowsOf, sayNothing } from '@/utils/request'
import { hasJustCorrected } from '@/utils/taps'
import { ORDER_LIST } from './rules'

const LEAVE_MS = 1000
const OF_ORDERS = ['create', 'orderList', 'orderDetail']

/** Provides the payment page for the cash part of a points order. */
export function usePointsCashier() {
  const page = usePage()
  const { paySn = '', payMethodType = 'create' } = page.query
  const payInfo = shallowRef<PayInfo>()
  const rows = shallowRef<PayMethod[]>()
  const chosen = shallowRef<PayMethod>()
  const payPwd = ref('')
  const isLeaving = ref(false)
  const isCustody = () => !!Number(payInfo.value?.payChannelType)
  const allOrders = { path: ORDER_LIST, query: { state: 0 } } as const

  /** Leaves the page after a payment in another app, whether it has succeeded or not. */
  function payTip() {
    // After 'create', going back is not tried. From elsewhere, the order list opens only if
    // `router.back()` reports that it could not go back.
    if (payMethodType === 'create' || !router.back()) router.relaunch(allOrders)
  }

  const payment = usePayment({
    ask: () => integralOrderPayPayInfo({ paySn, payFrom: payMethodType === 'create' ? 1 : 2 }),
    onInfo: (info) => (payInfo.value = info),
    leave(isDirect) {
      if (isCustody()) router.redirect(allOrders)
      else if (isDirect) router.redirect(ORDER_LIST)
      else payTip()
    },
    records: allOrders,
    onGivenUp() {
      // Set before the delay, so that `clickPay` refuses further taps until the page is left.
      isLeaving.value = true
      page.later(LEAVE_MS, payTip)
    },
    clearPassword: () => (payPwd.value = ''),
    appOnly: true,
  })
  const password = usePayPassword(integralOrderPayPayPwdCheck)

  async function getPayMethod() {
    const type = OF_ORDERS.includes(payMethodType) ? 1 : 2
    const offered = await rowsOf(integralOrderPayPayMethod({ source: 'app', type }))
    // In the campus app only the balance remains. If nothing remains, `chosen` is undefined and
    // `clickPay` stops without a request.
    rows.value = offered.filter(({ payMethod }) => payMethod === 'balance' || !isInCampusApp())
    chosen.value = rows.value[0]
  }

  // What has arrived is kept, so a repeated load asks only for the missing part. An empty list of
  // methods counts as arrived.
  const load = useLoad(() => Promise.all([rows.value || getPayMethod(), payInfo.value || payment.getPayInfo()]), {
    report: sayNothing,
  })

  const choice = useMethodChoice(chosen, async (row) => {
    const { balanceAvailable, needPay } = payInfo.value!
    return row.payMethod !== 'balance' || (await password.canUseBalance(balanceAvailable, needPay)) ? row : undefined
  })

  async function clickPay() {
    if (hasJustCorrected()) return
    /** The password at the time of the tap: the checks below take time. Undefined if its field was not shown yet. */
    const typed = chosen.value?.payMethod === 'balance' ? payPwd.value : undefined
    // `isLeaving` is read after the wait, because the payment may have been given up meanwhile.
    if (!(await payment.isReady()) || isLeaving.value) return
    if (payment.isPaying.value) return payment.remind()
    // Waits for a choice that is still being checked. Reading `chosen` earlier could pay with the
    // previous method.
    if (!(await choice.settled()) || !chosen.value) return
    const { payType, payMethod } = chosen.value
    // Custody orders leave here, so they need no password and never call `integralOrderPayDoPay`.
    if (isCustody()) return payment.launch(() => payInMiniProgram({ payType, paySn, isJiFen: 1 }))
    const byBalance = payMethod === 'balance'
    // If 'wx' was chosen at the tap and the balance by now, `typed` is undefined and the user is
    // asked for the password. An empty text passes, since the field was there.
    if (byBalance && typed === undefined) return toast('请输入支付密码')
    const request = {
      payType,
      payMethod,
      source: 'app',
      paySn: payInfo.value!.paySn,
      ...(byBalance && { payPwd: typed }),
    }
    await payment.pay(payMethod, () => integralOrderPayDoPay(request), byBalance)
  }

  useBackParams(payment.shown)

  return {
    ...{ load, payInfo, rows, chosen, payPwd, clickPay },
    passwordBlur: () => checkTyped(payPwd),
    selectPayMethod: choice.choose,
    checking: choice.checking,
    isWaiting: computed(() => !payment.ableClick.value || isLeaving.value),
    isFixed: computed(() => payment.isFixed.value || isLeaving.value),
    busyText: computed(() => (isLeaving.value ? '' : payment.busyText.value)),
  }
}
