/*
 * Decides on each call of the returned function whether to refuse with a toast, start a payment or
 * send the draw through the shared cycle. The payment number and the paid flags live in closure
 * variables until a draw returns a result or a new payment starts. The number comes from the page
 * query or, through `setSn`, from the loaded counts. After a payment the counts are reloaded
 * before the stage becomes free, so a new payment number is known before the next draw can start.
 */
import { watch } from 'vue'
import { drawPayQueryPayInfo } from '@/api/business/front/drawPay'
import { router, usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { isInBank, ORDER, payCcb } from '@/utils/bank'
import { dataOf, Refusal, reportFailure } from '@/utils/request'
import { lackOf } from './rules'
import type { DrawCycle } from './useDrawCycle'

const PAID_DRAW = 3
const MUST_PAY = 588
const ASK_MS = 500
/** Placeholder. The backend creates the real payment number when the payment starts. */
const NO_SERIAL_YET = '123456789'

/** Returns the wheel's draw function. Some draws must be paid for first. */
export function usePaidDraw(cycle: DrawCycle) {
  const page = usePage()
  const isPaidDraw = Number(cycle.lotDetail.payType) === PAID_DRAW
  let nPaySn = page.query.paySn ?? ''
  let isPay = false
  let isFromCcbPay = !!Number(page.query.isFromCcbPay)
  let isAway = false

  // Asks again 500 ms after an answer that says "not paid", and stops once the payment is
  // confirmed or the page is closed. A failed request also ends the checking, because only an
  // answer schedules the next round.
  async function checkPayState() {
    const { apiPayState } = await dataOf(drawPayQueryPayInfo({ paySn: nPaySn }))
    if (page.closed) return
    isPay = Number(apiPayState) === 1
    if (isPay) toast('可以参加抽奖了！')
    else page.timeout(startChecking, ASK_MS)
  }
  const startChecking = () => void (nPaySn && checkPayState().catch(reportFailure))

  // The first number wins: one from the page query is not replaced by one from the counts. A
  // number from the counts is taken as paid, so it needs no checking.
  function setSn(paySn?: string | null) {
    if (nPaySn || !paySn) return
    nPaySn = paySn
    isPay = true
  }

  function forgetPayment() {
    nPaySn = ''
    isPay = isFromCcbPay = false
  }

  async function startPayment() {
    const order = { paySn: NO_SERIAL_YET, isChouJiang: 1, drawId: cycle.drawId }
    // `setSn` ignores new numbers while an old one is kept, so the old one must go before the
    // payment starts.
    forgetPayment()
    cycle.stage = 'running'
    isAway = !!(isInBank()
      ? await payCcb(order, ORDER)
      : router.navigate({ path: '/expackage/order/pay', query: { ...order, payMethodType: 'create' } }))
    // If the member did go away, the `show` handler calls `comeBack` later.
    if (!isAway) await comeBack()
  }

  /** Checks whether the member has paid, before another payment can start. */
  async function comeBack() {
    isAway = false
    // The watcher below fires only when the number changes. This direct call also picks up a
    // number equal to the one just forgotten.
    if (await cycle.reloadCounts()) setSn(cycle.myInt.paySn)
    cycle.stage = 'free'
  }

  function onRefusal(failure: unknown) {
    const mustPay = failure instanceof Refusal && failure.code === MUST_PAY
    if (mustPay) void payAgain()
    // Returning true keeps the board busy in `sendDraw`. `payAgain` then frees it or starts a
    // payment.
    return mustPay
  }

  async function payAgain() {
    const content = '如果您已付款，款项可能还在处理，或已用于抽奖，请先查看抽奖记录。现在抽奖需要重新付款，是否继续？'
    // The earlier payment may have been used for a draw whose response was lost.
    const mayPay = !(isFromCcbPay || isPay) || (await modal({ title: '提示', content, page }))
    if (mayPay) await startPayment()
    else cycle.stage = 'free'
  }

  async function draw() {
    if (cycle.stage !== 'free') return
    if (isPaidDraw && !nPaySn && !isInBank()) return void toast('目前只支持建行生活抽奖！')
    if (isPaidDraw && nPaySn && !isPay) return void toast('正在支付中，请稍候再试！')
    if (!cycle.isRunning) return
    const isPaid = isFromCcbPay || isPay
    // A draw paid with money is checked against a cost of 0 instead of `integralUse`.
    const lack = lackOf(cycle.myInt, isPaid || isPaidDraw ? 0 : cycle.integralUse)
    if (lack) return void toast(lack)
    if (isPaidDraw && !isPaid) return void startPayment()
    const result = await cycle.sendDraw({ paySn: nPaySn, onRefusal })
    // Without a result the number is kept, so the next attempt sends the same payment again.
    if (result) forgetPayment()
    return result
  }

  startChecking()
  watch(() => cycle.myInt.paySn, setSn, { immediate: true })
  page.on('show', () => void (isAway && comeBack()))
  return draw
}
