import { computed, ref } from 'vue'
import type { PayAnswer, PayInfo } from '@/api/business/front/orderPay'
import { webAddress } from '@/components/media/webAddress'
import { usePage, type Address } from '@/platform/page'
import { pay as payInApp, type PaymentOrder } from '@/platform/payment'
import { Cancelled, wasUnavailable } from '@/platform/shell'
import { toast } from '@/platform/ui'
import { until } from '@/utils/until'
import {
  dataOf,
  isFromBackend,
  isTransient,
  LoginExpired,
  Refusal,
  reportFailure,
  reportRefusal,
  type Answer,
} from '@/utils/request'
import { handOver, type Handed } from './handOver'
import { paypalOrder } from './paypal'
import { ARRIVAL_MS, isPaidOrClosed, payAppOrder } from './rules'
import { usePayState } from './usePayState'

const NOTICE_MS = 700
const PAID_MS = 1000
const WORDS_MS = 2000
/** During this time the backend may still carry out a payment, although it says that nothing was paid. */
const DOUBT_MS = 60_000
const FAILED = '支付失败,请重试～'
const LOOK_IN_ORDERS = '支付结果确认中，请到订单列表查看'

/**
 * - idle: no payment is running.
 * - asked: the pay request has been sent.
 * - payApp: a payment app is open and will report the result.
 * - launched: the buyer pays in a mini program.
 * - handed: the bank's page is open. This page starts no second payment.
 * - unsure: the outcome is unknown. The page waits until the backend says "paid" or, some seconds later, "unpaid".
 * - checking: the page is shown again and checks whether the order was paid elsewhere.
 * - paid: the order is paid or closed, and the page is about to leave.
 */
type Stage = 'idle' | 'asked' | 'payApp' | 'launched' | 'handed' | 'unsure' | 'checking' | 'paid'

type Outcome = 'accepted' | 'refused' | 'unknown'

interface Road {
  /** Loads the pay information of this payment. */
  ask: () => Promise<Answer<PayInfo>>
  onInfo: (info: PayInfo) => void
  /** Opens the next page after a payment. `isDirect`: paid on this page, from the balance or with PayPal. */
  leave: (isDirect: boolean) => void
  /** Whether an order that is no longer due was paid, not closed. Omitted if `leave` opens no success page. */
  isPaid?: () => Promise<boolean>
  /** The list in which the buyer can see a closed order. */
  records: Address
  /** Runs when a payment app has failed or was closed, and the backend then says that nothing was paid. */
  onGivenUp?: () => void
  /** Clears the pay password, which may have been wrong. */
  clearPassword: () => void
  /** Whether to ignore responses that would open a payment page on the web. */
  appOnly?: boolean
}

/** Runs one payment at a time, from the pay request to the next page. */
export function usePayment({ ask, onInfo, leave, isPaid, records, onGivenUp, clearPassword, appOnly }: Road) {
  const page = usePage()
  const stage = ref<Stage>('idle')
  const is = (...stages: Stage[]) => stages.includes(stage.value)
  let payments = 0
  let doubtUntil = 0
  let doubtText = ''
  let isGivenUp = false
  let doubtedAt = 0

  const payState = usePayState({
    ask,
    onOver: over,
    onUnpaid(info, askedAt) {
      if (is('paid')) return
      onInfo(info)
      if (!is('unsure', 'checking') || askedAt < doubtUntil) return
      if (is('checking')) payState.stop()
      else if (!isGivenUp) doubtedAt = Date.now()
      free()
      toast(doubtText)
      if (isGivenUp) onGivenUp?.()
    },
    onRefused(failure) {
      if (!is('unsure', 'checking')) return
      if (is('unsure')) doubtedAt = Date.now()
      payState.stop()
      free()
      reportRefusal(failure)
    },
  })

  const free = () => void (stage.value = 'idle')

  /** Makes the page ready again after a payment that certainly did not start. */
  function stayFree() {
    payState.stop()
    free()
  }

  /** Reloads the pages below. The buyer went back to them before the payment had ended. */
  const endedLate = () => void page.leave()

  function paid(ms: number, isDirect = false) {
    if (page.closed) return endedLate()
    if (is('paid')) return
    stage.value = 'paid'
    payState.stop()
    page.leave(() => leave(isDirect), ms)
  }

  /** Leaves the page because the order was paid or closed. Shows the backend's message unless the buyer has paid. */
  async function over({ message }: { message: string }) {
    const wasPaid = !page.closed && !is('paid') && (await isPaid?.())
    if (wasPaid || page.closed || is('paid')) return paid(0)
    stage.value = 'paid'
    payState.stop()
    toast(message, { duration: WORDS_MS })
    page.leave(records, WORDS_MS)
  }

  /** Waits until an unknown outcome is clear. `text` is shown as a toast if nothing was paid. */
  function doubt(text: string, as: Stage = 'unsure') {
    stage.value = as
    doubtUntil = Date.now() + (as === 'unsure' ? ARRIVAL_MS : 0)
    doubtText = text
    isGivenUp = false
    payState.start()
  }

  /** Checks whether an earlier payment arrives after all. `since`: when its outcome became unknown, if it did. */
  function lookBack(since = 0) {
    doubtedAt = Math.max(doubtedAt, since)
    doubt(FAILED)
    isGivenUp = true
    void payState.askQuietly()
  }

  const tellPaid = () => toast('支付成功!', { icon: 'success', duration: NOTICE_MS })

  async function payAway(order: PaymentOrder, succeeded: () => void) {
    const own = ++payments
    stage.value = 'payApp'
    let failure: unknown
    const isPaid = await payInApp(order).then(
      () => true,
      (error) => {
        failure = error
        return false
      },
    )
    if (page.closed) return endedLate()
    if (is('paid')) return
    if (isPaid) return succeeded()
    if (own !== payments || !is('payApp')) return
    if (wasUnavailable(failure)) return stayFree()
    lookBack()
  }

  async function payPaypal({ orderId }: PayAnswer) {
    const order = await paypalOrder(orderId).catch(reportFailure)
    if (order) return payAway(order, () => paid(PAID_MS, true))
    if (order === null) toast('抱歉，当前您的系统暂不支持使用Paypal支付。')
    free()
  }

  function openBankPage(handed: Handed) {
    if (!handed.url && !handed.html) return fail()
    stage.value = 'handed'
    handOver('/expackage/order/webviewYinLian', handed)
  }

  /** Ends a payment whose response has no payment data. */
  function fail() {
    toast(FAILED)
    free()
  }

  function follow(payMethod: string, answer: PayAnswer) {
    const { actionType, payData } = answer
    if (payMethod === 'balance') {
      tellPaid()
      return paid(PAID_MS, true)
    }
    if (actionType && appOnly) return free()
    if (payMethod === 'paypal') return void payPaypal(answer)
    if (actionType === 'autopost') return openBankPage({ html: String(payData ?? '') })
    if (payMethod === 'unionpay')
      return openBankPage({ url: webAddress(typeof payData === 'object' && payData?.package) })
    if (actionType === 'redirect') return openBankPage({ url: webAddress(payData) })
    const order = payAppOrder(payMethod, payData)
    if (!order) return fail()
    void payAway(order, () => {
      tellPaid()
      paid(NOTICE_MS)
    })
  }

  function failed(failure: unknown): Outcome {
    reportRefusal(failure)
    if (isFromBackend(failure)) clearPassword()
    const isRefusal = failure instanceof Refusal
    if (failure instanceof LoginExpired || (isRefusal && !isTransient(failure) && !isPaidOrClosed(failure))) {
      stayFree()
      return isRefusal ? 'refused' : 'unknown'
    }
    doubt(isRefusal && failure.message ? '' : FAILED)
    return 'unknown'
  }

  /** Sends a pay request and acts on its response. */
  async function pay(
    payMethod: string,
    send: () => Promise<Answer<PayAnswer | null>>,
    hasIndicator: boolean,
  ): Promise<Outcome> {
    if (!is('idle')) return 'unknown'
    stage.value = 'asked'
    payState.start()
    const sending = dataOf(send(), { payData: null })
    const [answer] = await Promise.allSettled([hasIndicator ? page.wait(sending) : sending])
    if (page.closed) endedLate()
    if (page.closed || is('paid')) return 'unknown'
    if (answer.status === 'rejected') return failed(answer.reason)
    follow(payMethod, answer.value)
    return 'accepted'
  }

  /** Opens the mini program in which the buyer pays. The result arrives when this page is shown again. */
  async function launch(start: () => Promise<void>) {
    if (!is('idle')) return
    stage.value = 'launched'
    try {
      await start()
    } catch (error) {
      free()
      if (!(error instanceof Cancelled)) toast(`获取服务失败，不支持该操作。${JSON.stringify(error)}`)
    }
  }

  // A new page loads its data by itself, so its first "show" needs no check.
  let isOpening = page.isTop

  /** Checks the order whenever the page is shown. `isPayOk`: a mini program has reported a payment. */
  function shown(isPayOk: boolean) {
    const isLoading = isOpening && is('idle')
    isOpening = false
    // Without a running payment, the report may belong to an earlier order.
    if (isPayOk && !is('idle', 'checking')) return paid(0)
    if ((isLoading && !isPayOk) || is('paid')) return
    if (isPayOk || is('launched')) doubt('')
    else if (is('idle')) doubt('', 'checking')
    else payState.start()
    void payState.askQuietly()
  }

  /** Handles a tap on the pay button while a payment app or the bank's page is open. */
  function remind() {
    if (is('handed')) return toast(LOOK_IN_ORDERS)
    doubt(FAILED)
    void payState.askQuietly()
  }

  /** Whether the pay button accepts taps. While a payment app or the bank's page is open, a tap calls `remind`. */
  const ableClick = computed(() => is('idle', 'payApp', 'handed'))

  page.on('hide', payState.stop)
  // A buyer who leaves during a payment must know about it. Otherwise the order might be paid twice.
  page.on('unload', () => void (is('idle', 'checking', 'paid') || toast(LOOK_IN_ORDERS)))

  return {
    ableClick,
    /** Returns whether a tap on the pay button counts. A tap during a check waits for its result. */
    async isReady() {
      let stays = true
      const end = page.on('hide', () => void (stays = false))
      await until(() => !is('checking'))
      end()
      return stays && ableClick.value && page.isTop
    },
    isPaying: computed(() => !is('idle')),
    /** Whether it is too late to choose another payment method. */
    isFixed: computed(() => is('asked', 'launched', 'handed', 'paid')),
    /** Text of the pay button while it ignores taps. */
    busyText: computed(() => (is('unsure') ? '支付结果确认中...' : is('checking') ? '' : '支付中...')),
    /** Whether a payment's outcome was unknown after `since` and in the last minute. It may still be carried out. */
    isInDoubt: (since = 0) => doubtedAt > Math.max(since, Date.now() - DOUBT_MS),
    getPayInfo: payState.getPayInfo,
    paid,
    over,
    pay,
    launch,
    shown,
    remind,
    lookBack,
  }
}
