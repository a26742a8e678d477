/*
 * Runs the recharge page's logic with a simulated backend and payment app. `send` answers the
 * request for payment data, `pay` stands for the payment app, and `paid` supplies the list of paid
 * recharges. `open` prepares a page on which `confirm` can be called at once. Together the tests
 * cover failures before the payment app opens, an app that fails or stays silent, and repeated
 * taps.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { TransportFailure } from '@/platform/http'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { shownToast } from '@/platform/ui'
import { Format } from '@/utils/dates'
import { useRecharge } from './useRecharge'

/**
 * `vi.mock` runs before the imports, so the functions it uses must be created in `vi.hoisted`.
 */
const { send, pay, paid } = vi.hoisted(() => ({ send: vi.fn(), pay: vi.fn(), paid: vi.fn() }))
// New and continued recharges share `send`, so a test can count both with one mock.
vi.mock('@/api/member/front/balanceRecharge', () => ({
  balanceRechargeList: async () => ({ state: 200, data: { list: paid() } }),
  balanceRechargeRecharge: send,
  balanceRechargeRechargeContinue: send,
}))
// No payment methods are listed, so the tests set the method by hand.
vi.mock('@/api/business/front/orderPay', () => ({ orderPayPayMethod: async () => ({ state: 200, data: [] }) }))
// Replaces `pay` alone; the rest of the module stays real.
vi.mock('@/platform/payment', async (original) => ({ ...(await original<object>()), pay }))

beforeEach(() => {
  send.mockReset().mockResolvedValue({ state: 200, data: { payData: 'signed' } })
  pay.mockReset().mockResolvedValue(undefined)
  // The toast is shared by the tests in this module, so an old message could otherwise satisfy the
  // next test.
  shownToast.value = null
})

async function open(payMethod: string, query = {}) {
  const page = new Page('/expackage/recharge/recharge', query)
  // `confirm` stops after the backend's answer if its page isn't on top, and this page was never
  // opened through the router.
  vi.spyOn(page, 'isTop', 'get').mockReturnValue(true)
  const { result, close } = onPage(useRecharge, page)
  // Must finish before the method is set, because loading fills in the first listed method, and
  // this list is empty.
  await result.methods.reload()
  result.method.value = { payMethod, payMethodName: '', payType: 'APP' }
  // Satisfies the check for an amount, which a new recharge needs.
  result.preset.value = 50
  return { ...result, page, close }
}

test.each([
  ['a lost response', 'alipay', () => Promise.reject(new TransportFailure('lost')), '网络不给力，请稍后再试'],
  [
    'a response with a web page',
    'alipay',
    async () => ({ state: 200, data: { actionType: 'redirect', payData: '/' } }),
    '充值失败,请重试～',
  ],
  ['an unsupported method', 'paypal', async () => ({ state: 200, data: { payData: 'signed' } }), '充值失败,请重试～'],
])('%s opens no payment app, and the page can be used again', async (_, payMethod, answer, message) => {
  send.mockImplementation(answer)
  const { confirm, page, close } = await open(payMethod)
  await confirm()
  // An idle button and no remaining waits mean that the member can try again.
  expect([shownToast.value?.text, confirm.busy.value, page.waits.length]).toEqual([message, false, 0])
  expect(pay).not.toHaveBeenCalled()
  close()
})

test.each([
  ['', 'new', true],
  ['7', '5', true],
  ['7', 'another', false],
])(
  'if the payment app fails, the list of paid recharges decides (rechargeSn "%s", rechargeId 5, listed: %s, paid: %s)',
  async (rechargeSn, row, isPaid) => {
    // Must come before the row's time is formatted, so that the row and the code under test use
    // the same clock.
    vi.useFakeTimers()
    pay.mockRejectedValue(new Error('closed'))
    // A new recharge is recognised by its time, an earlier one by its id. The row with id 5
    // therefore counts despite its old date.
    const createTime = row === 'new' ? Format(new Date(), 'yyyy-MM-dd hh:mm:ss') : '2020-01-01 08:00:00'
    // The first look at the list finds nothing, so the paid case passes only if the list is asked
    // again.
    paid.mockReturnValueOnce([]).mockReturnValue([{ rechargeId: row, createTime }])
    const { confirm, close } = await open('alipay', { rechargeSn, rechargeId: '5' })
    const confirming = confirm()
    await vi.advanceTimersByTimeAsync(500)
    // After half a second nothing is decided yet, so there must be no message.
    expect(shownToast.value).toBeNull()
    // A listed payment is found within another second. A missing one is given up after three more.
    await vi.advanceTimersByTimeAsync(isPaid ? 1000 : 3000)
    await confirming
    expect(shownToast.value?.text).toBe(isPaid ? '充值成功' : '充值失败,请重试～')
    close()
    vi.useRealTimers()
  },
)

test('if the payment app reports nothing, the page works again after some seconds; a late report still counts', async () => {
  vi.useFakeTimers()
  // Set when `pay` is called, so that the test can choose the moment of the report.
  let report!: () => void
  pay.mockImplementation(() => new Promise<void>((resolve) => (report = resolve)))
  paid.mockReturnValue([])
  const { confirm, unsure, page, close } = await open('alipay')
  const leave = vi.spyOn(page, 'leave')
  void confirm()
  await vi.advanceTimersByTimeAsync(10_000)
  // Without a sign that the member is back, ten seconds of silence decide nothing.
  expect([confirm.busy.value, unsure.value]).toEqual([true, false])
  // Stands for the return from the payment app. Two seconds later the page is unsure, and after a
  // third it reports a failure.
  page.fire('show')
  await vi.advanceTimersByTimeAsync(2000)
  expect([confirm.busy.value, unsure.value]).toEqual([true, true])
  await vi.advanceTimersByTimeAsync(1000)
  expect([confirm.busy.value, unsure.value, shownToast.value?.text]).toEqual([false, false, '充值失败,请重试～'])
  report()
  await vi.advanceTimersByTimeAsync(0)
  // The late report replaces the failure message, and the page leaves once.
  expect([shownToast.value?.text, leave.mock.calls.length]).toEqual(['充值成功', 1])
  close()
  vi.useRealTimers()
})

test('an earlier recharge is paid once, even if the button is tapped again before the page closes', async () => {
  const { confirm, close } = await open('alipay', { rechargeSn: '7', payMethodType: 'rechargeDetail' })
  // The second call comes while the first is still running, the third after the payment has
  // succeeded. Neither may send or pay again.
  await Promise.all([confirm(), confirm()])
  await confirm()
  expect(send.mock.calls).toEqual([[{ rechargeSn: '7', payType: 'APP', payMethod: 'alipay' }]])
  expect(pay).toHaveBeenCalledOnce()
  close()
})
