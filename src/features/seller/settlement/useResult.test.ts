/*
 * Tests how the fee payment behaves when the payment app cancels, fails, stays silent or reports
 * too late. The payment app, the warning dialog and the backend calls are mocked, while
 * `useResult` and its duplicate guard run for real. Tests steer the backend by changing the shared
 * `process` object, whose `step` becomes the `applyStep` of the next answer.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { Cancelled } from '@/platform/payment'
import { storage } from '@/platform/storage'
import { shownToast } from '@/platform/ui'
import { useResult } from './useResult'

/**
 * `vi.mock` factories run before the imports, so the mocks they use must be hoisted too. By
 * default `modal` answers false: the user declines to pay again.
 */
const { pay, modal } = vi.hoisted(() => ({ pay: vi.fn(), modal: vi.fn(async () => false) }))
vi.mock('@/platform/payment', async (original) => ({ ...(await original<object>()), pay }))
vi.mock('@/platform/ui', async (original) => ({ ...(await original<object>()), modal }))
const process = vi.hoisted(() => ({ step: 2, answerMs: 0 }))
vi.mock('@/api/seller/seller/apply', () => ({
  async mobileApplyProcess() {
    const { step, answerMs } = process
    if (answerMs) await new Promise((resolve) => setTimeout(resolve, answerMs))
    // An amount of 600 is not free, so `pay` has to go through the payment app.
    return { code: 200, data: { applyStep: step, paySn: '7', payAmount: '600' } }
  },
}))
vi.mock('@/api/seller/seller/pay', () => ({
  mobilePayRegisterPay: async () => ({ code: 200, data: { payData: 'signed' } }),
}))

beforeEach(() => {
  storage.clear()
  storage.set('USER_ACCESS_TOKEN', 'token')
  // Clears the recorded calls but keeps the implementations, so `modal` still declines by default.
  vi.clearAllMocks()
  Object.assign(process, { step: 2, answerMs: 0 })
})

// Runs even if a test fails halfway, so fake timers cannot leak into the next test.
afterEach(() => void vi.useRealTimers())

async function open() {
  const opened = onPage(useResult, new Page('/seller_register/operate/index/registerResult', {}))
  // `pay` returns without doing anything unless the step is 2, so the progress must have loaded
  // first.
  await vi.waitFor(() => expect(opened.result.step.value).toBe(2))
  return opened
}

test('after a cancelled payment the fee can be paid again at once; after other failures a warning comes first', async () => {
  const { result, close } = await open()
  // The first try is cancelled and surely unpaid, so the second starts without a warning. The
  // second has an unknown outcome, so the third asks first; `modal` declines and the count of
  // payments stays at 2.
  pay.mockRejectedValueOnce(new Cancelled()).mockRejectedValueOnce({ msg: 'timeout' })
  for (let tries = 0; tries < 2; tries++) {
    await result.pay('alipay')
    expect(shownToast.value?.text).toBe('支付失败,请重试～')
  }
  expect(modal).not.toHaveBeenCalled()
  await result.pay('alipay')
  expect(modal).toHaveBeenCalledOnce()
  expect(pay).toHaveBeenCalledTimes(2)
  close()
})

test('leaving the payment app without a result frees the button, but paying again shows a warning first', async () => {
  const turn = (state: DocumentVisibilityState) => {
    vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  const { result, close } = await open()
  vi.useFakeTimers()
  // This promise never settles, so only the wait for a report can end the payment.
  pay.mockReturnValueOnce(new Promise(() => {}))
  const paying = result.pay('alipay')
  await vi.advanceTimersByTimeAsync(100)
  close()
  turn('hidden')
  // The user returns to this app for only one second, which does not end the payment.
  turn('visible')
  await vi.advanceTimersByTimeAsync(1000)
  turn('hidden')
  // Time in the background does not count towards the 3000 ms wait for a report: after a minute
  // the button is still busy.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(result.pay.busy.value).toBe(true)
  turn('visible')
  await vi.advanceTimersByTimeAsync(3000)
  await paying
  expect(shownToast.value?.text).toBe('支付失败,请重试～')
  vi.useRealTimers()

  // A new page shows the warning too, so the guard outlasts the page that started the payment.
  const later = await open()
  await later.result.pay('alipay')
  expect([modal.mock.calls.length, pay.mock.calls.length]).toEqual([1, 1])
  later.close()
})

test('a payment without a result from the payment app counts as paid if the fee has arrived', async () => {
  const { result, close } = await open()
  // The fee arrives before the error is thrown, so the progress check after the failure finds step
  // 4 and turns it into a success.
  pay.mockImplementationOnce(async () => {
    process.step = 4
    throw new Error('no report')
  })
  await result.pay('alipay')
  expect(shownToast.value?.text).toBe('支付成功!')
  close()
})

test('if the fee arrives while the warning is open, confirming does not pay again', async () => {
  const { result, close } = await open()
  pay.mockRejectedValueOnce({ msg: 'timeout' })
  await result.pay('alipay')
  // The user confirms here, unlike the default, so only the newly loaded step can prevent a second
  // payment.
  modal.mockImplementationOnce(async () => {
    process.step = 4
    await result.process.reload()
    return true
  })
  await result.pay('alipay')
  expect(pay).toHaveBeenCalledOnce()
  close()
})

test('after a failed payment the page checks until the fee arrives, even with a slow backend', async () => {
  const { result, close } = await open()
  vi.useFakeTimers()
  pay.mockRejectedValueOnce({ msg: 'timeout' })
  await result.pay('alipay')
  // An answer takes 4000 ms but checks are 3000 ms apart, so a check falls due while a request is
  // still open and must be skipped. The request sent at about 3 s is answered at about 7 s, well
  // within the 30 s.
  Object.assign(process, { step: 4, answerMs: 4000 })
  await vi.advanceTimersByTimeAsync(30_000)
  expect(result.step.value).toBe(4)
  close()
})
