import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { TransportFailure } from '@/platform/http'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { unavailable } from '@/platform/shell'
import { shownToast } from '@/platform/ui'
import { usePayment } from './usePayment'

const wallet = vi.hoisted(() => {
  const phone = { pay: async () => {} }
  window.appShell = { payment: { pay: () => phone.pay() } }
  return phone
})

const PAID = { state: 267, data: null }
const DUE = { state: 200, data: { paySn: '1', dealState: 3 } }
const ACCEPTED = { state: 200, data: { payData: {} } }
const SECOND = 1000

/** A cashier whose backend answers what the test says, question by question. */
function open(isPaid = true) {
  const page = router.relaunch('/expackage/order/pay')!
  const questions: ((answer: unknown) => void)[] = []
  const leave = vi.fn()
  const clearPassword = vi.fn()
  const ask = () => new Promise<never>((resolve) => questions.push(resolve as (answer: unknown) => void))
  const { result: payment } = onPage(
    () =>
      usePayment({
        ask,
        onInfo: () => {},
        leave,
        isPaid: async () => isPaid,
        records: '/expackage/order/list',
        clearPassword,
      }),
    page,
  )
  const after = (ms: number) => vi.advanceTimersByTimeAsync(ms)
  return {
    page,
    payment,
    questions,
    leave,
    clearPassword,
    after,
    async pay(answer: unknown, method = 'balance') {
      const send = async () => {
        const given = await answer
        if (given instanceof Error) throw given
        return given as never
      }
      return payment.pay(method, send, false)
    },
    async answer(answer: unknown, question = questions.length - 1) {
      questions[question](answer)
      await after(0)
    },
    /** The backend knows of no payment, however often it is asked. */
    async stayDue(ms: number) {
      for (let passed = 0; passed < ms; passed += SECOND) {
        questions.at(-1)?.(DUE)
        await after(SECOND)
      }
      questions.at(-1)?.(DUE)
      await after(0)
    },
  }
}

function late() {
  let reply!: (answer: unknown) => void
  return { answer: new Promise((resolve) => (reply = resolve)), reply: (answer: unknown) => reply(answer) }
}

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  wallet.pay = async () => {}
  vi.useRealTimers()
})

test('a refused payment can be tried again at once', async () => {
  const { payment, pay, questions, after } = open()
  expect(await pay({ state: 255, msg: '支付密码错误', data: null })).toBe('refused')
  expect([payment.ableClick.value, shownToast.value?.text]).toEqual([true, '支付密码错误'])
  await after(5 * SECOND)
  expect(questions).toHaveLength(0)
})

test.each([
  ['a refusal with status 255', true, { state: 255, msg: '支付密码错误', data: null }],
  ['a refusal with status 500', true, { state: 500, msg: '支付密码错误', data: null }],
  ['a lost response', false, new TransportFailure('')],
  ["a gateway's error page", false, '<html>'],
])('after %s the typed pay password is cleared: %s', async (_, isCleared, answer) => {
  const { pay, clearPassword } = open()
  await pay(answer)
  expect(clearPassword).toHaveBeenCalledTimes(isCleared ? 1 : 0)
})

test.each([
  ['no answer', new TransportFailure('')],
  ['a page of the gateway', '<html>'],
  ['a server in trouble', { state: 500, msg: '系统繁忙', data: null }],
  ['"already paid"', PAID],
])('after %s only a later "unpaid" frees the cashier', async (_, lost) => {
  const { payment, pay, answer, after, stayDue, leave } = open()
  const request = late()
  const paying = pay(request.answer)
  await after(SECOND)
  request.reply(lost)
  await paying
  await answer(DUE, 0)
  expect(payment.ableClick.value, 'asked before the answer was lost').toBe(false)
  expect(await pay(ACCEPTED), 'no second payment meanwhile').toBe('unknown')
  await stayDue(2 * SECOND)
  expect(payment.ableClick.value, 'the money may be on its way').toBe(false)
  await stayDue(SECOND)
  expect(payment.ableClick.value).toBe(true)
  expect(leave).not.toHaveBeenCalled()
})

test('an order that was closed is no success, whatever an earlier payment reports', async () => {
  const closed = { state: 267, msg: '订单已关闭', data: null }
  const { payment, answer, after, leave, page } = open(false)
  payment.shown(true)
  await answer(closed)
  expect([shownToast.value?.text, payment.ableClick.value]).toEqual(['订单已关闭', false])
  await after(2 * SECOND)
  expect(leave).not.toHaveBeenCalled()
  expect([page.closed, router.pages.at(-1)?.path]).toEqual([true, '/expackage/order/list'])
})

test('a refusal of the question does not free a cashier whose answer was lost', async () => {
  const { payment, pay, answer, after, stayDue } = open()
  await pay(new TransportFailure(''))
  await after(SECOND)
  await answer({ state: 255, msg: '请稍后再试', data: null })
  expect([payment.ableClick.value, shownToast.value?.text]).toEqual([false, '请稍后再试'])
  await stayDue(2 * SECOND)
  expect(payment.ableClick.value).toBe(true)
})

test('a cashier whose questions are refused again and again says so, and no longer waits', async () => {
  const { payment, pay, questions, answer, after } = open()
  await pay(new TransportFailure(''))
  for (let asked = 1; asked <= 3; asked++) {
    expect(payment.ableClick.value).toBe(false)
    shownToast.value = null
    await after(SECOND)
    await answer({ state: 255, msg: '请求过于频繁', data: null })
  }
  await after(5 * SECOND)
  expect([payment.ableClick.value, questions.length]).toEqual([true, 3])
})

test.each(['wx', 'alipay', 'unionpay'])(
  'an answer for %s with nothing to pay with frees the cashier',
  async (method) => {
    const { payment, pay } = open()
    await pay({ state: 200, data: null }, method)
    expect([payment.isPaying.value, shownToast.value?.text]).toEqual([false, '支付失败,请重试～'])
  },
)

test('a payment whose answer was lost leads on as soon as the backend knows it', async () => {
  const { pay, answer, after, leave } = open()
  await pay(new TransportFailure(''))
  await after(SECOND)
  await answer(PAID)
  expect(leave).toHaveBeenCalledOnce()
})

test('the page is left once, though the answer and the poll both tell of the payment', async () => {
  const { payment, pay, answer, after, leave } = open()
  const request = late()
  void pay(request.answer)
  await after(SECOND)
  request.reply(ACCEPTED)
  await after(0)
  await answer(PAID)
  payment.shown(true)
  await after(5 * SECOND)
  expect(leave.mock.calls).toEqual([[true]])
})

test('a wallet that reports a failure is believed only when the money has not arrived some seconds later', async () => {
  for (const [arrives, failure] of [
    [true, new Error()],
    // A native shell has only the name.
    [false, { name: 'Cancelled' }],
  ] as const) {
    const { payment, pay, answer, after, stayDue, leave } = open()
    wallet.pay = () => Promise.reject(failure)
    shownToast.value = null
    await pay(ACCEPTED, 'wx')
    await after(0)
    await stayDue(2 * SECOND)
    expect([shownToast.value, payment.busyText.value, payment.isFixed.value]).toEqual([
      null,
      '支付结果确认中...',
      false,
    ])
    await after(SECOND)
    await answer(arrives ? PAID : DUE)
    expect([leave.mock.calls.length, (shownToast.value as { text: string } | null)?.text]).toEqual(
      arrives ? [1, undefined] : [0, '支付失败,请重试～'],
    )
  }
})

test('a browser, which opens no payment app, lets the buyer choose another way at once', async () => {
  const { payment, pay, after, questions } = open()
  wallet.pay = async () => unavailable('请在手机 App 中完成支付')
  await pay(ACCEPTED, 'wx')
  await after(5 * SECOND)
  expect([payment.isPaying.value, payment.isInDoubt(), questions.length]).toEqual([false, false, 0])
})

test('asking stops while the page is hidden and goes on for a payment under way', async () => {
  const { page, payment, pay, questions, after } = open()
  await pay(new TransportFailure(''))
  page.fire('hide')
  await after(5 * SECOND)
  expect(questions).toHaveLength(0)
  payment.shown(false)
  expect(questions).toHaveLength(1)
})

test.each([true, false])(
  'a tap on the pay button waits for the look at the order, and counts if one stays: %s',
  async (stays) => {
    const { page, payment, answer } = open()
    payment.shown(false)
    payment.shown(false)
    const tapped = payment.isReady()
    if (!stays) page.fire('hide')
    payment.shown(false)
    await answer(DUE)
    expect(await tapped).toBe(stays)
  },
)

test('who leaves while a payment is out reads where it will be found', async () => {
  for (const [answer, text] of [
    [late().answer, '支付结果确认中，请到我的订单查看'],
    [{ state: 255, msg: '余额不足', data: null }, undefined],
  ] as const) {
    const { page, pay, after } = open()
    void pay(answer)
    await after(0)
    shownToast.value = null
    page.fire('unload')
    expect((shownToast.value as { text: string } | null)?.text).toBe(text)
  }
})
