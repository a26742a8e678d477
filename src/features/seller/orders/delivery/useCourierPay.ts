import { reactive } from 'vue'
import { mobileDistancePayDoPay, mobileDistancePayTravelPayStatus } from '@/api/travel/seller/courier'
import { router, usePage } from '@/platform/page'
import { momentIn } from '@/utils/clock'
import { dataOf, isRefusal, Refusal, reportRefusal } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Amount } from '@/utils/types'

const POLL_MS = 5000

/**
 * Shows the payment code of a booked courier and checks every few seconds whether it is paid, even if the popup is
 * closed. `look` runs after each check that finds it unpaid.
 */
export function useCourierPay(end: () => unknown, look: () => Promise<unknown>) {
  const page = usePage()
  const code = reactive({ show: false, picture: '', amount: '' as Amount, until: 0 })
  let stopPolling = () => {}

  function stop() {
    stopPolling()
    code.show = false
  }

  const leave = useSubmit(async () => {
    stop()
    return end()
  })

  const getPayStatus = async (osn: string) =>
    !!(await dataOf(mobileDistancePayTravelPayStatus({ osn, payMethod: 'wx' }))).hadPay

  /** Whether the courier was paid. `false` also if the code has expired, `undefined` after a server error. */
  const wasPaid = (osn: string) =>
    getPayStatus(osn).catch((failure) => {
      if (failure instanceof Refusal) return isRefusal(failure) ? false : undefined
      throw failure
    })

  function loopGetPayStatus(osn: string) {
    let isRunning = true
    const endInterval = page.interval(async () => {
      try {
        const hadPay = await getPayStatus(osn)
        if (!isRunning || page.closed) return
        if (hadPay) void leave()
        else await look()
      } catch (failure) {
        if (isRunning && !page.closed) reportRefusal(failure)
      }
    }, POLL_MS)
    stopPolling = () => {
      isRunning = false
      endInterval()
    }
  }

  async function getPayTowCode(osn: string) {
    const { remainingPaymentTime, needPayAmount, payData } = await dataOf(
      mobileDistancePayDoPay({ osn, payMethod: 'wx' }),
    )
    if (leave.busy.value) return
    stopPolling()
    code.picture = `data:image/jpg;base64,${payData}`
    code.amount = needPayAmount
    code.until = momentIn(remainingPaymentTime)
    code.show = true
    loopGetPayStatus(osn)
    router.pages.forEach((open) => open.invalidate())
  }

  return { code, getPayTowCode, wasPaid, leave, isPaid: leave.busy, stop }
}
