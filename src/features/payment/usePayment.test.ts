import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { TransportFailure } from '@/platform/http'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { unavailable } from '@/platform/shell'
import { shownToast } from '@/platform/ui'
import { usePayment } from './usePayment'

const paymentApp = vi.hoisted(() => {
  const phone = { pay: async () => {} }
  window.appShell = { payment: { pay: () => phone.pay() } }
  return phone
})

const PAID = { state: 267, data: null }
const DUE = { state: 200, data: { paySn: '1', dealState: 3 } }
const ACCEPTED = { state: 200, data: { payData: {} } }
const SECOND = 1000

/** Opens a cashier. The test itself answers each request for the state of the payment. */
function open(isPaid = true) {
  const page = router.relaunch('/expackage/order/pay')!
  const requests: ((answer: unknown) => void)[] = []
  const leave = vi.fn()
  const clearPassword = vi.fn()
  const ask = () => new Promise<never>((resolve) => requests.push(resolve as (answer: unknown) => void))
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
    requests,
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
    async answer(answer: unknown, at = requests.length - 1) {
      requests[at](answer)
      await after(0)
    },
    /** Answers all requests during this time with "not paid". */
    async stayDue(ms: number) {
      for (let passed = 0; passed < ms; passed += SECOND) {
        requests.at(-1)?.(DUE)
        await after(SECOND)
      }
      requests.at(-1)?.(DUE)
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
  paymentApp.pay = async () => {}
  vi.useRealTimers()
})

test('a refused payment can be tried again at once', async () => {
  const { payment, pay, requests, after } = open()
  expect(await pay({ state: 255, msg: '支付密码错误', data: null })).toBe('refused')
  expect([payment.ableClick.value, shownToast.value?.text]).toEqual([true, '支付密码错误'])
  await after(5 * SECOND)
  expect(requests).toHaveLength(0)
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
  ['a lost response', new TransportFailure('')],
  ["a gateway's error page", '<html>'],
  ['a response with status 500', { state: 500, msg: '系统繁忙', data: null }],
  ['the response "already paid"', PAID],
])('after %s the buyer can pay again only once a later response says that nothing was paid', async (_, lost) => {
  const { payment, pay, answer, after, stayDue, leave } = open()
  const request = late()
  const paying = pay(request.answer)
  await after(SECOND)
  request.reply(lost)
  await paying
  await answer(DUE, 0)
  expect(payment.ableClick.value, 'this status request is older than the lost response').toBe(false)
  expect(await pay(ACCEPTED), 'no second payment in the meantime').toBe('unknown')
  await stayDue(2 * SECOND)
  expect(payment.ableClick.value, 'the money may still arrive').toBe(false)
  await stayDue(SECOND)
  expect(payment.ableClick.value).toBe(true)
  expect(leave).not.toHaveBeenCalled()
})

test('a closed order does not count as paid, even if a mini program reports a payment', async () => {
  const closed = { state: 267, msg: '订单已关闭', data: null }
  const { payment, answer, after, leave, page } = open(false)
  payment.shown(true)
  await answer(closed)
  expect([shownToast.value?.text, payment.ableClick.value]).toEqual(['订单已关闭', false])
  await after(2 * SECOND)
  expect(leave).not.toHaveBeenCalled()
  expect([page.closed, router.pages.at(-1)?.path]).toEqual([true, '/expackage/order/list'])
})

test('after a lost pay response, a single refused status request does not free the pay button', async () => {
  const { payment, pay, answer, after, stayDue } = open()
  await pay(new TransportFailure(''))
  await after(SECOND)
  await answer({ state: 255, msg: '请稍后再试', data: null })
  expect([payment.ableClick.value, shownToast.value?.text]).toEqual([false, '请稍后再试'])
  await stayDue(2 * SECOND)
  expect(payment.ableClick.value).toBe(true)
})

test('after three refused status requests in a row the pay button is free again', async () => {
  const { payment, pay, requests, answer, after } = open()
  await pay(new TransportFailure(''))
  for (let asked = 1; asked <= 3; asked++) {
    expect(payment.ableClick.value).toBe(false)
    shownToast.value = null
    await after(SECOND)
    await answer({ state: 255, msg: '请求过于频繁', data: null })
  }
  await after(5 * SECOND)
  expect([payment.ableClick.value, requests.length]).toEqual([true, 3])
})

test.each(['wx', 'alipay', 'unionpay'])(
  'a response for %s without payment data shows a failure and frees the pay button',
  async (method) => {
    const { payment, pay } = open()
    await pay({ state: 200, data: null }, method)
    expect([payment.isPaying.value, shownToast.value?.text]).toEqual([false, '支付失败,请重试～'])
  },
)

test('after a lost pay response the next page opens as soon as the backend reports the payment', async () => {
  const { pay, answer, after, leave } = open()
  await pay(new TransportFailure(''))
  await after(SECOND)
  await answer(PAID)
  expect(leave).toHaveBeenCalledOnce()
})

test('the next page opens only once, even if several responses report the payment', async () => {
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

test('when a payment app reports a failure, the cashier first waits some seconds for the money', async () => {
  for (const [arrives, failure] of [
    [true, new Error()],
    // An error from a native shell has only a name.
    [false, { name: 'Cancelled' }],
  ] as const) {
    const { payment, pay, answer, after, stayDue, leave } = open()
    paymentApp.pay = () => Promise.reject(failure)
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

test('in a browser, which cannot open a payment app, the buyer can choose another method at once', async () => {
  const { payment, pay, after, requests } = open()
  paymentApp.pay = async () => unavailable('请在手机 App 中完成支付')
  await pay(ACCEPTED, 'wx')
  await after(5 * SECOND)
  expect([payment.isPaying.value, payment.isInDoubt(), requests.length]).toEqual([false, false, 0])
})

test('status requests stop while the page is hidden, and continue afterwards if a payment is running', async () => {
  const { page, payment, pay, requests, after } = open()
  await pay(new TransportFailure(''))
  page.fire('hide')
  await after(5 * SECOND)
  expect(requests).toHaveLength(0)
  payment.shown(false)
  expect(requests).toHaveLength(1)
})

test.each([true, false])(
  'a tap on the pay button waits until the order is checked, and counts if the buyer stays: %s',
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

test('a buyer who leaves during a payment is told where to find the result', async () => {
  for (const [answer, text] of [
    [late().answer, '支付结果确认中，请到订单列表查看'],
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
