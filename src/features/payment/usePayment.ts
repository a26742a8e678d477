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
import { ARRIVAL_MS, isOver, payAppOrder } from './rules'
import { usePayState } from './usePayState'

const NOTICE_MS = 700
const PAID_MS = 1000
const WORDS_MS = 2000
/** The backend may so long be at work on a payment of which it says that it was not made. */
const DOUBT_MS = 60_000
const FAILED = '支付失败,请重试～'
const LOOK_IN_ORDERS = '支付结果确认中，请到我的订单查看'

/**
 * idle: nothing under way. asked: the pay request is out. payApp: a payment app is open and will report. launched: the
 * buyer pays in a mini program. handed: the bank's own page has taken over; this page starts no second payment.
 * unsure: money may be on its way; only a later "unpaid" of the backend makes the page ready again.
 * checking: the page is back in front, and the order may have been paid elsewhere meanwhile.
 * paid: the page is about to leave; so it is when the order turns out to be closed.
 */
type Stage = 'idle' | 'asked' | 'payApp' | 'launched' | 'handed' | 'unsure' | 'checking' | 'paid'

type Outcome = 'accepted' | 'refused' | 'unknown'

interface Road {
  /** Asks for the pay information of what is being paid. */
  ask: () => Promise<Answer<PayInfo>>
  onInfo: (info: PayInfo) => void
  /** Goes on to what follows a payment, once; `isDirect` when the balance or PayPal has paid it from this page. */
  leave: (isDirect: boolean) => void
  /** What is no longer due was paid, or closed. Whether it was paid; missing where `leave` shows no success. */
  isPaid?: () => Promise<boolean>
  /** Where the buyer sees how a closed one stands. */
  records: Address
  /** A payment app has failed or was closed, and the backend has said since that nothing was paid. */
  onGivenUp?: () => void
  /** Empties the field of the pay password, which may have been wrong. */
  clearPassword: () => void
  /** An answer that leads to a web cashier starts nothing. */
  appOnly?: boolean
}

/** One payment at a time, from the pay request to the page that follows. */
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

  /** Nothing was begun of which the backend could still hear. */
  function stayFree() {
    payState.stop()
    free()
  }

  /** The buyer has left before the end: the pages that he went back to have asked too early. */
  const endedLate = () => void page.leave()

  function paid(ms: number, isDirect = false) {
    if (page.closed) return endedLate()
    if (is('paid')) return
    stage.value = 'paid'
    payState.stop()
    page.leave(() => leave(isDirect), ms)
  }

  /** The backend's words are told where nothing proves that this buyer has just paid. */
  async function over({ message }: { message: string }) {
    const wasPaid = !page.closed && !is('paid') && (await isPaid?.())
    if (wasPaid || page.closed || is('paid')) return paid(0)
    stage.value = 'paid'
    payState.stop()
    toast(message, { duration: WORDS_MS })
    page.leave(records, WORDS_MS)
  }

  /** `text` is what the buyer reads once it is certain that nothing was paid. */
  function doubt(text: string, as: Stage = 'unsure') {
    stage.value = as
    doubtUntil = Date.now() + (as === 'unsure' ? ARRIVAL_MS : 0)
    doubtText = text
    isGivenUp = false
    payState.start()
  }

  /** Nobody is paying any more, but what was paid before may still arrive; `since` when it is in doubt, if it is. */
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

  /** The answer holds nothing to pay with. */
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
    if (failure instanceof LoginExpired || (isRefusal && !isTransient(failure) && !isOver(failure))) {
      stayFree()
      return isRefusal ? 'refused' : 'unknown'
    }
    doubt(isRefusal && failure.message ? '' : FAILED)
    return 'unknown'
  }

  /** Sends a pay request and follows its answer. */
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

  /** Pays in a mini program, which reports when this page is shown again. */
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

  // The first show of a page that opens in front follows its own load.
  let isOpening = page.isTop

  /** The page is back in front; `isPayOk` when the mini program says that the buyer has paid. */
  function shown(isPayOk: boolean) {
    const isLoading = isOpening && is('idle')
    isOpening = false
    // A report may be an old one, of another order.
    if (isPayOk && !is('idle', 'checking')) return paid(0)
    if ((isLoading && !isPayOk) || is('paid')) return
    if (isPayOk || is('launched')) doubt('')
    else if (is('idle')) doubt('', 'checking')
    else payState.start()
    void payState.askQuietly()
  }

  /** The pay button while the payment is with a wallet or a bank. */
  function remind() {
    if (is('handed')) return toast(LOOK_IN_ORDERS)
    doubt(FAILED)
    void payState.askQuietly()
  }

  /** The pay button can be tapped; it reminds of a payment that is still with a wallet or a bank. */
  const ableClick = computed(() => is('idle', 'payApp', 'handed'))

  page.on('hide', payState.stop)
  // Whoever leaves before the end, and is told nothing, pays again.
  page.on('unload', () => void (is('idle', 'checking', 'paid') || toast(LOOK_IN_ORDERS)))

  return {
    ableClick,
    /** Whether a tap on the pay button counts; who has just come back need not tap again once that is known. */
    async isReady() {
      let stays = true
      const end = page.on('hide', () => void (stays = false))
      await until(() => !is('checking'))
      end()
      return stays && ableClick.value && page.isTop
    },
    isPaying: computed(() => !is('idle')),
    /** Too late to choose another way to pay. */
    isFixed: computed(() => is('asked', 'launched', 'handed', 'paid')),
    /** What the pay button says while it ignores taps. */
    busyText: computed(() => (is('unsure') ? '支付结果确认中...' : is('checking') ? '' : '支付中...')),
    /** Whether a payment that nobody has seen fail since then may still be carried out, although the page is ready again. */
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
