/*
 * Tests paying in a shop from the tap on the button to the result, with a fake backend at the HTTP
 * level and a fake payment app. The mock logs every request under the last part of its path and
 * answers from `answers`, or else with a usual success. Most tests then compare the logged
 * `submit` and `doPay` requests, which show whether an order was paid again or a new one was made.
 * Time is simulated, so `after` must advance it before a result can be checked.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { TransportFailure, type HttpOptions } from '@/platform/http'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { question, shownToast } from '@/platform/ui'
import { useShopPayment } from './useShopPayment'

/** Payment app that reports a failure although the buyer may have paid. */
const payApp = vi.hoisted(() => ({ report: () => Promise.reject(new Error('closed')) }))
// Set in a hoisted block so that it exists before the imported modules run. `pay` looks up
// `report` at each call, so a spy on `payApp` takes effect later.
vi.hoisted(() => (window.appShell = { payment: { pay: () => payApp.report() } }))
const asked = vi.hoisted(() => [] as { path: string; data: object }[])
const answers = vi.hoisted(() => ({}) as Record<string, unknown>)
// The other exports stay real, so the `TransportFailure` thrown here is the same class that the
// tested code imports.
vi.mock('@/platform/http', async (original) => ({
  ...(await original<object>()),
  async http({ url, data = {} }: HttpOptions) {
    const path = url.split('/').at(-1)!
    asked.push({ path, data: typeof data === 'string' ? JSON.parse(data) : data })
    // The current request is already logged, so the first `submit` answers with P1 and the second
    // with P2.
    const paySn = `P${callsTo('submit').length}`
    const usual: Record<string, unknown> = {
      confirm: { storeGroupList: [{ storeId: 1 }], availableCouponList: [{ couponCode: 'C', checked: 1 }] },
      payMethod: ['alipay', 'balance'].map((payMethod) => ({ payMethod, payType: 'MWEB' })),
      payPwdCheck: true,
      submit: { paySn },
      payInfo: { paySn, dealState: 3, needPay: '12.00' },
      doPay: { payData: 'signed' },
    }
    // An Error stands for a request without a response and is thrown. Another value is the whole
    // body, including its own `state`.
    const answer = answers[path]
    if (answer instanceof Error) throw answer
    return { status: 200, data: answer ?? { state: 200, data: usual[path] ?? null } }
  },
}))
const callsTo = (path: string) => asked.filter((one) => one.path === path)
const sent = (path: string) => callsTo(path).map(({ data }) => data)
/**
 * The async variant also lets promises continue between the timers.
 */
const after = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  asked.length = 0
  shownToast.value = null
  // Emptied in place, because the mock holds this very object.
  for (const path of Object.keys(answers)) delete answers[path]
})
afterEach(() => void vi.useRealTimers())

/**
 * Not reset between tests, so each `open` gets a product of its own. Only `openAgain` meets an
 * earlier query.
 */
let shops = 0
async function open(more = {}) {
  const query = { goodsId: '1', productId: String(++shops), ...more }
  return openAgain(query)
}
/** Opens the page again with the same query, as after a reload. The stored order is restored. */
async function openAgain(query: Record<string, string>) {
  const page = router.relaunch({ path: '/expackage/order/pay_offline', query })!
  const { result: payment, close } = onPage(useShopPayment, page)
  payment.amount.moneyPut('12')
  // Longer than the typing delay of 100 ms, so the amount is priced when a test begins.
  await after(200)
  return { payment, close, query }
}

// `ms` is an additional wait before the coupon is chosen. `paid` names the orders of the second
// and third payment: a lost response keeps P1 even with the coupon, but a minute later the coupon
// leads to P2.
test.each([
  ['a failure in the payment app', { state: 200, data: { payData: 'signed' } }, 0, ['P1', 'P2']],
  ['a lost response', new TransportFailure(''), 0, ['P1', 'P1']],
  ['a response that was lost a minute ago', new TransportFailure(''), 60_000, ['P1', 'P2']],
])(
  'after %s, a retry pays the same order; with a new coupon it makes a new order unless a payment is pending',
  async (_, doPay, ms, paid) => {
    const { payment, close } = await open()
    answers.doPay = doPay
    // Nothing changes between these two taps, so both have to pay P1.
    for (let tap = 0; tap < 2; tap++) {
      payment.clickPay()
      await after(6000)
      expect(payment.ableClick.value).toBe(true)
    }
    expect(sent('doPay')).toMatchObject([{ paySn: 'P1' }, { paySn: 'P1' }])
    await after(ms)
    payment.amount.choosePlatformCoupon('C')
    payment.clickPay()
    await after(6000)
    expect(sent('doPay').slice(1)).toMatchObject(paid.map((paySn) => ({ paySn })))
    close()
  },
)

// The table varies the inner `state` of the check. With 5 the promotion is over and the next order
// goes without it, with 7 it is kept.
test.each([
  [5, ''],
  [7, '9'],
])('if the check of a refused order returns %i, the next order has the promotion "%s"', async (state, promotionId) => {
  const { payment, close } = await open({ promotionId: '9', promotionType: '602' })
  answers.submit = { state: 255, msg: '商品促销信息发生变化', data: null }
  answers.check = { state: 267, data: { state } }
  payment.clickPay()
  await after(100)
  expect(shownToast.value?.text).toMatch(promotionId ? '商品促销信息' : '活动已结束')
  // From here `submit` succeeds again, so the second tap can reach the payment.
  delete answers.submit
  payment.clickPay()
  await after(1000)
  expect(sent('submit')).toMatchObject([{ promotionId: '9' }, { promotionId }])
  expect(sent('doPay')).toHaveLength(1)
  close()
})

// The typed 12.00 less 2 leaves 10.00 to pay. Less 12 it leaves nothing, so the popup stays closed
// and the expression below gives false.
test('the password popup shows the amount after discounts, and does not open if nothing is due', async () => {
  for (const [totalDiscount, due] of [
    [2, '10.00'],
    [12, undefined],
  ]) {
    const { payment, close } = await open()
    await payment.methods.choice.choose({ payMethod: 'balance', payMethodName: '', payType: '' })
    const data = { totalDiscount, storeGroupList: [{ storeId: 1 }] }
    // Set after the page has opened, so only the pricing with the coupon gets this discount.
    answers.confirm = { state: 200, data }
    payment.amount.choosePlatformCoupon('C')
    payment.clickPay()
    await after(100)
    expect(payment.isPasswordOpen.value && payment.due.value).toBe(due ?? false)
    close()
  }
})

// `needPay` is left out of the answer on purpose. The flow must still reach the success page
// without a `doPay` request.
test('an order that coupons cover in full succeeds without a payment, even if the amount due is missing', async () => {
  const { payment, close } = await open()
  answers.confirm = { state: 200, data: { totalDiscount: 12, storeGroupList: [{ storeId: 1 }] } }
  answers.payInfo = { state: 200, data: { paySn: 'P1', dealState: 3 } }
  payment.amount.choosePlatformCoupon('C')
  payment.clickPay()
  await after(1000)
  expect(sent('doPay')).toEqual([])
  expect(router.current.path).toBe('/expackage/order/tradeSuccess')
  close()
})

test('if the buyer declines the changed price of an order from before a reload, the next tap makes a new order', async () => {
  const before = await open()
  before.payment.clickPay()
  await after(6000)
  // Leaves P1 unpaid, so the page opened next finds it as an order from before the reload.
  before.close()
  const { payment, close } = await openAgain(before.query)
  await after(6000)
  payment.amount.moneyPut('12')
  await after(200)
  // The amount is 12.00 again but the order now costs 14.00, and this difference brings up the
  // question.
  answers.payInfo = { state: 200, data: { paySn: 'P1', dealState: 3, needPay: '14.00' } }
  payment.clickPay()
  await after(600)
  expect(question.value).toMatchObject({ content: '应付金额已变为¥14.00，是否继续支付？' })
  question.value!.answer(false)
  await after(600)
  expect(sent('submit')).toHaveLength(1)
  payment.clickPay()
  await after(600)
  // Declining gave up the old order, so this tap submits a second one.
  expect(sent('submit')).toHaveLength(2)
  question.value?.answer(false)
  close()
})

// Here the order was made during the same visit. The buyer expects 14.00 less 4, so 10.00, but the
// order asks for 12.00.
test('if the buyer declines the changed price of an order with a coupon, the next tap pays the same order', async () => {
  const { payment, close } = await open()
  const availableCouponList = [{ couponCode: 'S', discount: 2, checked: 1 }]
  answers.confirm = { state: 200, data: { totalDiscount: 4, storeGroupList: [{ storeId: 1, availableCouponList }] } }
  payment.amount.moneyPut('14')
  await after(200)
  answers.payInfo = { state: 200, data: { paySn: 'P1', dealState: 3, needPay: '12.00' } }
  // The first round declines and the second accepts. Together they may cause one `submit` and one
  // `doPay`.
  for (const isAccepted of [false, true]) {
    payment.clickPay()
    await after(600)
    expect(question.value).toMatchObject({ content: '应付金额已变为¥12.00，是否继续支付？' })
    question.value!.answer(isAccepted)
    await after(600)
  }
  expect([sent('submit').length, sent('doPay')]).toMatchObject([1, [{ paySn: 'P1' }]])
  close()
})

// `ms` passes before the reload and `later` after it. The last column is the order that the
// payment with the coupon has to use: P1 while the first payment is pending, otherwise P2.
test.each([
  ['got no response', new TransportFailure(''), 6000, 0, 'P1'],
  ['got no response a minute ago', new TransportFailure(''), 6000, 60_000, 'P2'],
  ['is still open in the payment app', undefined, 120_000, 0, 'P1'],
])(
  'after a reload with a payment that %s, a new coupon makes a new order unless the payment is pending',
  async (_, doPay, ms, later, paySn) => {
    // This promise never settles, like a payment app that stays open.
    const report = vi.spyOn(payApp, 'report').mockReturnValue(new Promise(() => {}))
    const before = await open()
    if (doPay) answers.doPay = doPay
    before.payment.clickPay()
    await after(ms)
    before.close()
    // From here the app reports its usual failure again, so the second attempt can end.
    report.mockRestore()
    const { payment, close } = await openAgain(before.query)
    await after(6000 + later)
    payment.amount.moneyPut('12')
    await after(200)
    payment.amount.choosePlatformCoupon('C')
    payment.clickPay()
    await after(6000)
    expect(sent('doPay')).toMatchObject([{ paySn: 'P1' }, { paySn }])
    close()
  },
)

// The refusal of `submit` leaves open whether an order exists, so its message also points to the
// list of orders.
test.each([
  ['submit', '支付密码错误，请在“我的订单”查看是否已下单'],
  ['doPay', '支付密码错误'],
])(
  'if "%s" refuses the pay password with status 500, the field is emptied and no second order is made',
  async (path, text) => {
    const { payment, close } = await open()
    await payment.methods.choice.choose({ payMethod: 'balance', payMethodName: '', payType: '' })
    // Stays in force for both attempts, so the second password is refused as well.
    answers[path] = { state: 500, msg: '支付密码错误', data: null }
    payment.clickPay()
    await after(100)
    payment.passwordVal.value = '246810'
    payment.confirmPassword()
    await after(600)
    expect([payment.passwordVal.value, shownToast.value?.text]).toEqual(['', text])
    await after(6000)
    payment.passwordVal.value = '135790'
    payment.confirmPassword()
    await after(6000)
    expect(sent('submit')).toHaveLength(1)
    // Closes a question that may still be open, so that it does not reach the next test.
    question.value?.answer(false)
    close()
  },
)

// The order costs 14.00 instead of 12.00, and each password is refused. The question may come in
// the first round only, while both rounds send a payment.
test('the buyer confirms a changed amount only once, even if the password has to be typed again', async () => {
  const { payment, close } = await open()
  await payment.methods.choice.choose({ payMethod: 'balance', payMethodName: '', payType: '' })
  answers.payInfo = { state: 200, data: { paySn: 'P1', dealState: 3, needPay: '14.00' } }
  answers.doPay = { state: 255, msg: '支付密码错误', data: null }
  payment.clickPay()
  await after(100)
  let questions = 0
  for (let tries = 0; tries < 2; tries++) {
    payment.passwordVal.value = '246810'
    payment.confirmPassword()
    await after(600)
    if (question.value) questions++
    question.value?.answer(true)
    await after(600)
  }
  expect([questions, sent('doPay').length, payment.due.value]).toEqual([1, 2, '14.00'])
  close()
})
