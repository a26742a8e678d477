import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { TransportFailure, type HttpOptions } from '@/platform/http'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { shownToast } from '@/platform/ui'
import { useShopPayment } from './useShopPayment'

/** The payment app takes the money but reports a failure, of which the backend hears later. */
vi.hoisted(() => (window.appShell = { payment: { pay: () => Promise.reject(new Error('closed')) } }))
const asked = vi.hoisted(() => [] as { path: string; data: object }[])
const answers = vi.hoisted(() => ({}) as Record<string, unknown>)
vi.mock('@/platform/http', async (original) => ({
  ...(await original<object>()),
  async http({ url, data = {} }: HttpOptions) {
    const path = url.split('/').at(-1)!
    asked.push({ path, data: typeof data === 'string' ? JSON.parse(data) : data })
    const paySn = `P${callsTo('submit').length}`
    const usual: Record<string, unknown> = {
      confirm: { storeGroupList: [{ storeId: 1 }], availableCouponList: [{ couponCode: 'C', checked: 1 }] },
      payMethod: ['alipay', 'balance'].map((payMethod) => ({ payMethod, payType: 'MWEB' })),
      payPwdCheck: true,
      submit: { paySn },
      payInfo: { paySn, dealState: 3, needPay: '12.00' },
      doPay: { payData: 'signed' },
    }
    const answer = answers[path]
    if (answer instanceof Error) throw answer
    return { status: 200, data: answer ?? { state: 200, data: usual[path] ?? null } }
  },
}))
const callsTo = (path: string) => asked.filter((one) => one.path === path)
const sent = (path: string) => callsTo(path).map(({ data }) => data)
const after = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  asked.length = 0
  shownToast.value = null
  for (const path of Object.keys(answers)) delete answers[path]
})
afterEach(() => void vi.useRealTimers())

let shops = 0
async function open(more = {}) {
  const query = { goodsId: '1', productId: String(++shops), ...more }
  const page = router.relaunch({ path: '/expackage/order/pay_offline', query })!
  const { result: payment, close } = onPage(useShopPayment, page)
  payment.amount.moneyPut('12')
  await after(200)
  return { payment, close }
}

test.each([
  ['a payment app has failed', { state: 200, data: { payData: 'signed' } }, ['P1', 'P2']],
  ['the answer of a payment was lost', new TransportFailure(''), ['P1', 'P1']],
])(
  'after %s the same order is paid, and a coupon chosen since makes another only if that is safe',
  async (_, doPay, paid) => {
    const { payment, close } = await open()
    answers.doPay = doPay
    for (let tap = 0; tap < 2; tap++) {
      payment.clickPay()
      await after(6000)
      expect(payment.ableClick.value).toBe(true)
    }
    expect(sent('doPay')).toMatchObject([{ paySn: 'P1' }, { paySn: 'P1' }])
    payment.amount.choosePlatformCoupon('C')
    payment.clickPay()
    await after(6000)
    expect(sent('doPay').slice(1)).toMatchObject(paid.map((paySn) => ({ paySn })))
    close()
  },
)

test.each([
  [5, ''],
  [7, '9'],
])('an order that is refused with its activity: the check gives reason %i', async (state, promotionId) => {
  const { payment, close } = await open({ promotionId: '9', promotionType: '602' })
  answers.submit = { state: 255, msg: '商品促销信息发生变化', data: null }
  answers.check = { state: 267, data: { state } }
  payment.clickPay()
  await after(100)
  expect(shownToast.value?.text).toMatch(promotionId ? '商品促销信息' : '活动已结束')
  delete answers.submit
  payment.clickPay()
  await after(1000)
  expect(sent('submit')).toMatchObject([{ promotionId: '9' }, { promotionId }])
  expect(sent('doPay')).toHaveLength(1)
  close()
})

test('the password is asked for what is due, and for nothing when nothing is', async () => {
  for (const [totalDiscount, due] of [
    [2, '10.00'],
    [12, undefined],
  ]) {
    const { payment, close } = await open()
    await payment.methods.choice.choose({ payMethod: 'balance', payMethodName: '', payType: '' })
    const data = { totalDiscount, storeGroupList: [{ storeId: 1 }] }
    answers.confirm = { state: 200, data }
    payment.amount.choosePlatformCoupon('C')
    payment.clickPay()
    await after(100)
    expect(payment.isPasswordOpen.value && payment.due.value).toBe(due ?? false)
    close()
  }
})
