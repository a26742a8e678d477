import { ref } from 'vue'
import type { PayAnswer } from '@/api/business/front/orderPay'
import { usePage } from '@/platform/page'
import { pay as payInApp } from '@/platform/payment'
import { wasUnavailable } from '@/platform/shell'
import { toast } from '@/platform/ui'
import { retryUntilAnswered } from '@/utils/answers'
import { LoginExpired } from '@/utils/request'
import { ARRIVAL_MS, payAppOrder } from './rules'

const PAY_APPS = ['wx', 'alipay']
const ASK_MS = 1000

interface Payment {
  /** Asks the backend, because a payment app may report a failure, or nothing, although it has taken the money. */
  isPaid: () => Promise<boolean>
  /** Toast for a payment that was not made. */
  failed: string
  /** Leaves the page after a payment. If the payment app reports late, this happens even after the `failed` toast. */
  succeed: () => 'leaving'
}

/** Opens the phone's payment app for payments without an order, such as a top-up of the balance. */
export function usePayApp({ isPaid, failed, succeed }: Payment) {
  const page = usePage()
  /** Whether the payment app has closed and the outcome is still unknown. */
  const unsure = ref(false)

  const shownAgain = () =>
    new Promise<undefined>((resolve) => {
      const end = page.on('show', () => {
        end()
        resolve(undefined)
      })
    })

  /** Treats a refusal as "not paid". After an expired login it waits until the page is shown again. */
  const unlessExpired = (failure: unknown) => (failure instanceof LoginExpired ? shownAgain() : false)

  async function hasArrived() {
    for (const since = Date.now(); ; await new Promise((resolve) => setTimeout(resolve, ASK_MS))) {
      const askedAt = Date.now()
      const isKnown = await retryUntilAnswered(page, isPaid).catch(unlessExpired)
      if (isKnown) return true
      if (isKnown === false && askedAt - since >= ARRIVAL_MS) return false
    }
  }

  /** Pays with the payment data in the backend's response. Returns undefined if nothing was paid. */
  async function pay(payMethod: string, answer: PayAnswer | null) {
    const order = PAY_APPS.includes(payMethod) && !answer?.actionType && payAppOrder(payMethod, answer?.payData)
    if (!order) return void toast(failed)

    let isLate = false
    const report = payInApp(order).then(() => {
      if (isLate) succeed()
      return true
    })
    try {
      if (await Promise.race([report, shownAgain()])) return succeed()
    } catch (failure) {
      if (wasUnavailable(failure)) return
    }
    unsure.value = true
    const arrived = hasArrived()
    const isDone = await Promise.race([report.catch(() => arrived), arrived])
    unsure.value = false
    if (isDone) return succeed()
    isLate = true
    toast(failed)
  }

  return { pay, unsure }
}
