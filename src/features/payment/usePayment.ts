import { computed, ref } from 'vue'
import type { PayAnswer, PayInfo } from '@/api/business/front/orderPay'
import { router, usePage } from '@/platform/page'
import { pay as payInWallet, type PaymentOrder } from '@/platform/payment'
import { Cancelled } from '@/platform/shell'
import { loading, toast } from '@/platform/ui'
import { webAddress } from '@/components/media/webAddress'
import { isOk, LoginExpired, reportFailure, type Answer } from '@/utils/request'
import { paypalOrder } from './paypal'
import { walletOrder } from './rules'
import { isClear, usePayState } from './usePayState'

const NOTICE_MS = 700
const PAID_MS = 1000
const FAILED = '支付失败,请重试～'

/**
 * idle: nothing under way. asked: the pay request is out. wallet: a payment app is open and will report. launched: the
 * buyer pays in a mini program. handed: the bank's own page has taken over; this page starts no second payment.
 * unsure: money may have gone through; only the backend's "unpaid", asked for since, makes the page ready again.
 * paid: the page is about to leave.
 */
type Stage = 'idle' | 'asked' | 'wallet' | 'launched' | 'handed' | 'unsure' | 'paid'

type Outcome = 'accepted' | 'refused' | 'unknown'

interface Road {
  /** Asks for the pay information of what is being paid. */
  ask: () => Promise<Answer<PayInfo>>
  onInfo: (info: PayInfo) => void
  /** Goes on to what follows a payment, once; `isDirect` when the balance or PayPal has paid it from this page. */
  leave: (isDirect: boolean) => void
}

/** One payment at a time, from the pay request to the page that follows. */
export function usePayment({ ask, onInfo, leave }: Road) {
  const page = usePage()
  const stage = ref<Stage>('idle')
  const is = (...stages: Stage[]) => stages.includes(stage.value)
  let payments = 0
  let doubtSince = 0
  let doubtText = ''

  const payState = usePayState({
    ask,
    onPaid: () => paid(0),
    onUnpaid(answer, question) {
      if (is('paid')) return
      if (isOk(answer)) onInfo(answer.data)
      if (!is('unsure') || question <= doubtSince) return
      free()
      toast(isOk(answer) ? doubtText : (answer.msg ?? ''))
    },
  })

  const free = () => void (stage.value = 'idle')

  function paid(ms: number, isDirect = false) {
    if (is('paid')) return
    stage.value = 'paid'
    payState.stop()
    page.later(ms, () => leave(isDirect))
  }

  /** `text` is what the buyer reads once it is certain that nothing was paid. */
  function doubt(text: string) {
    stage.value = 'unsure'
    doubtSince = payState.lastQuestion()
    doubtText = text
    payState.start()
  }

  const tellPaid = () => toast('支付成功!', { icon: 'success', duration: NOTICE_MS })

  async function payAway(order: PaymentOrder, succeeded: () => void) {
    const own = ++payments
    stage.value = 'wallet'
    const isPaid = await payInWallet(order).then(
      () => true,
      () => false,
    )
    if (page.closed || is('paid')) return
    if (isPaid) return succeeded()
    if (own !== payments || !is('wallet')) return
    doubt(FAILED)
    if (order.provider !== 'paypal') void payState.askQuietly()
  }

  async function payPaypal({ orderId }: PayAnswer) {
    const order = await paypalOrder(orderId).catch(reportFailure)
    if (order) return payAway(order, () => paid(PAID_MS, true))
    if (order === null) toast('抱歉，当前您的系统暂不支持使用Paypal支付。')
    free()
  }

  function openBankPage(query: { url?: string }, document?: string) {
    stage.value = 'handed'
    const opened = router.navigate({ path: '/expackage/order/webviewYinLian', query })
    if (document) opened?.channel.emit('document', document)
  }

  function follow(payMethod: string, answer: PayAnswer) {
    const { actionType, payData } = answer
    if (payMethod === 'balance') {
      tellPaid()
      return paid(PAID_MS, true)
    }
    if (payMethod === 'paypal') return void payPaypal(answer)
    if (actionType === 'autopost') return openBankPage({}, String(payData))
    if (payMethod !== 'unionpay' && actionType !== 'redirect') {
      return void payAway(walletOrder(payMethod, payData), () => {
        tellPaid()
        paid(NOTICE_MS)
      })
    }
    const address = webAddress(typeof payData === 'string' ? payData : payData?.package)
    if (address) return openBankPage({ url: encodeURIComponent(address) })
    toast(FAILED)
    free()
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
    const done = hasIndicator ? loading() : () => {}
    const endWithPage = page.on('unload', done)
    const answer = await send().catch((error: Error) => error)
    done()
    endWithPage()
    if (page.closed || is('paid')) return 'unknown'
    if (answer instanceof LoginExpired) free()
    else if (answer instanceof Error) doubt(FAILED)
    else if (isOk(answer)) {
      follow(payMethod, answer.data ?? {})
      return 'accepted'
    } else {
      const msg = answer?.msg ?? ''
      toast(msg)
      if (isClear(answer)) {
        payState.stop()
        free()
        return 'refused'
      }
      doubt(msg ? '' : FAILED)
    }
    return 'unknown'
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

  /** The page is back in front; `isPayOk` when the mini program says that the buyer has paid. */
  function shown(isPayOk: boolean) {
    if (isPayOk) return paid(0)
    if (is('idle', 'paid')) return
    if (is('launched')) doubt('')
    else payState.start()
    void payState.askQuietly()
  }

  /** The pay button while the payment is with a wallet or a bank. */
  function remind() {
    if (is('handed')) return toast('支付结果确认中，请到我的订单查看')
    doubt(FAILED)
    void payState.askQuietly()
  }

  page.on('hide', payState.stop)

  return {
    /** The pay button can be tapped; it reminds of a payment that is still with a wallet or a bank. */
    ableClick: computed(() => is('idle', 'wallet', 'handed')),
    isPaying: computed(() => !is('idle')),
    getPayInfo: payState.getPayInfo,
    paid,
    pay,
    launch,
    shown,
    remind,
  }
}
