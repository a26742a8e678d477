/*
 * Pays either a membership package or a service order through one shared flow. forPackage and
 * forService hide the differences behind the same fields, and usePaying picks one of them from the
 * query. start reloads the bill, then calls pay directly or asks for the balance password first.
 * pay ends in finish if the order is paid at once, otherwise in handOff, which tells the user
 * where to complete it. Because the bill reloads whenever the page is shown, a payment completed
 * elsewhere also reaches finish.
 */
import { computed, ref, shallowRef } from 'vue'
import type { LyPayAnswer, Paying } from '@/api/zozorazor/deals'
import { memberOrderDetail, memberOrderPay, orderDetail, paySubmit } from '@/api/zozorazor/ly'
import { givenAddress, router, usePage, safeDecode } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { toast } from '@/platform/ui'
import { parseTime } from '@/utils/countdown'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Amount } from '@/utils/types'
import { clearRequestId, failsWith, genRequestId, tell } from '../shared/client'
import { fails, ofOrder, usableId } from '../shared/steps'
import { dotted, fmtMoney, packageOrderState } from '../shared/texts'

const BALANCE = 4
/**
 * Fallback of 15 minutes, used for the deadline when the payment response has no usable
 * expireTime.
 */
const WINDOW_MS = 15 * 60_000
const IN_BROWSER = '请在浏览器中完成支付'

export const CHANNELS = [
  { value: 1, sign: 'wechat-pay', name: '微信支付', desc: '跳转微信 H5 收银台完成付款' },
  { value: 2, sign: 'alipay', name: '支付宝', desc: '跳转支付宝完成支付' },
  { value: BALANCE, sign: 'balance-o', name: '余额支付', desc: '使用平台账户余额，需输入支付密码' },
]

interface Bill {
  amount: Amount
  line?: string | false
  paid: boolean
  /** Whether no payment is possible here: the order is closed or refunded, or the other member pays it. */
  closed?: boolean
}

const forPackage = (moNo: string) => ({
  scope: 'memberPay',
  target: moNo,
  next: '/ly/member/mine' as const,
  report: failsWith('会员订单加载失败', null),
  pay: (paying: Paying) => dataOf(memberOrderPay({ moNo, ...paying }), {}),
  // Never sets closed, so a package order that is not paid stays on the payment page.
  async load(): Promise<Bill> {
    const order = await dataOf(memberOrderDetail({ moNo }))
    const line = order.packageName && dotted(order.packageName, order.moNo)
    return { amount: order.payAmt ?? 0, line, paid: Number(order.orderStatus) === packageOrderState.PAID }
  },
  notesTitle: '会员须知',
  notes: [
    '本平台不提供自动续费 / 连续包月，到期即止，续费需你主动操作。',
    '冷静期内且权益完全未使用，可申请全额退款；已使用部分按剩余天 / 剩余人次折算。',
    '支付成功后权益立即生效，可在「我的会员」查看余量与到期时间。',
  ],
})

const forService = (orderId: number) => ({
  scope: 'pay',
  target: orderId,
  next: `/ly/meet/appoint?orderId=${orderId}` as const,
  report: sayNothing,
  pay: (paying: Paying) => dataOf(paySubmit({ orderId, ...paying }), {}),
  async load(): Promise<Bill> {
    const { payableAmt = 0, orderNo, payTime, canPay, refundAmt } = await dataOf(orderDetail(ofOrder(orderId)))
    // A missing refundAmt becomes NaN, which is not above 0. A refunded order counts as closed and
    // not as paid, although it has a payTime, so it leads to the order page and not to the
    // appointment.
    const refunded = Number(refundAmt) > 0
    return {
      amount: payableAmt,
      line: orderNo && `订单 ${orderNo}`,
      paid: !!payTime && !refunded,
      closed: canPay === 0 || refunded,
    }
  },
  notesTitle: '资金托管说明',
  notes: [
    '服务费由平台托管，红娘完成服务并经您确认见面后才进入结算流程。',
    '争议期内发起争议，托管资金将被冻结直至平台裁定。',
    '冷静期内未使用的会员权益可申请退款，已产生服务部分按实际进度扣除。',
  ],
})

export function usePaying() {
  const page = usePage()
  const moNo = safeDecode(page.query.moNo)
  // A moNo in the query wins over an orderId. The choice is fixed for the life of the page.
  const kind = moNo ? forPackage(moNo) : forService(usableId(page.query.orderId))
  const channel = ref(1)
  const asksPassword = ref(false)
  const deadline = ref(0)
  const done = ref(false)
  /** Latest response to a payment request. Undefined until a payment was started on this page. */
  const payAnswer = shallowRef<LyPayAnswer>()

  /** Ends the page once the order is paid. `isNews` is false if the payment was not started on this page. */
  function finish(redirectUrl?: string, isNews = true) {
    // Both a payment response and a bill reload can report the order as paid; the first one wins
    // and the page is left once.
    if (done.value) return
    done.value = true
    asksPassword.value = false
    // The order is settled, so its idempotency key is no longer needed for a retry.
    clearRequestId(kind.scope, kind.target)
    if (isNews) toast('支付成功', { icon: 'success' })
    else toast('该订单已支付')
    // If the redirect gives a falsy result, for example for a page that does not exist, the
    // default next page opens.
    const next = () => (redirectUrl && router.redirect(givenAddress(redirectUrl))) || router.redirect(kind.next)
    page.leave(next, isNews ? 900 : 800)
  }

  const bill = useLoad(kind.load, {
    onShow: true,
    report: kind.report,
    onLoad({ paid, closed }) {
      // Paid is checked before closed, because a paid order can also have canPay 0. An existing
      // payAnswer means that the payment began here.
      if (paid) finish('', !!payAnswer.value)
      else if (closed) page.leave(`/ly/order/confirm?orderId=${kind.target}`, 0)
    },
  })

  function handOff({ actionType, payHtml, payUrl, expireTime }: LyPayAnswer) {
    if (actionType === 'autopost' && payHtml)
      return tell(IN_BROWSER, '支付宝支付需在浏览器或 App 内打开，请复制链接到浏览器完成付款后返回订单查看状态。')
    if (actionType === 'redirect' && payUrl)
      return tell(IN_BROWSER, '微信支付需在浏览器或 App 内打开，请在浏览器完成付款后返回订单查看状态。')
    deadline.value = parseTime(expireTime) || serverNow() + WINDOW_MS
    return tell(
      '支付参数已生成',
      '当前环境不支持直接调起支付，请在微信小程序或 App 内完成支付。支付完成后返回此页可刷新状态。',
    )
  }

  const pay = useSubmit(
    async (payPwd: string) => {
      // Without a loaded bill nothing is sent, since it is not yet known whether the order is
      // already paid.
      if (done.value || !bill.data) return
      if (channel.value === BALANCE && !payPwd) return toast('请输入支付密码')
      // The key is built from the order alone, without channel or amount.
      const idempotentKey = genRequestId(kind.scope, kind.target, '')
      const answer: LyPayAnswer = await kind.pay({ payChannel: channel.value, idempotentKey, payPwd, returnUrl: '' })
      payAnswer.value = answer
      // The response may carry a newer amount. A missing or zero payAmt leaves the shown one in
      // place.
      if (Number(answer.payAmt)) bill.data = { ...bill.data, amount: answer.payAmt! }
      if (answer.paid === 1) finish(answer.redirectUrl)
      else void handOff(answer)
    },
    { report: fails('发起支付失败') },
  )

  const amount = computed(() => fmtMoney(bill.data?.amount))
  /** Starts a payment. Reloads the bill first, since a new quote may have changed the price. */
  const start = useSubmit(
    async () => {
      if (busy.value) return
      // Remembered before the reload: if ¥650.00 was shown and the fresh bill says ¥700.00, the
      // payment stops and the next tap compares 700 with 700.
      const shown = amount.value
      const now = await bill.getFresh()
      // The reload may itself have run finish or left the page through onLoad.
      if (!now || done.value || now.closed) return
      if (amount.value !== shown) return toast('应付金额已更新，请核对后再支付')
      // Sends nothing yet; pay has to be called with the password that is then entered.
      if (channel.value === BALANCE) asksPassword.value = true
      else void pay('')
    },
    { report: fails('发起支付失败') },
  )
  const busy = computed(() => pay.busy.value || done.value)

  return { kind, bill, amount, payAnswer, deadline, channel, asksPassword, busy, start, pay }
}
