import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { HttpOptions } from '@/platform/http'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { useShopPayment } from './useShopPayment'

/** The payment app takes the money but reports a failure, of which the backend hears later. */
vi.hoisted(() => (window.appShell = { payment: { pay: () => Promise.reject(new Error('closed')) } }))
const asked = vi.hoisted(() => [] as { path: string; data: object }[])
vi.mock('@/platform/http', async (original) => ({
  ...(await original<object>()),
  async http({ url, data = {} }: HttpOptions) {
    const path = url.split('/').at(-1)!
    asked.push({ path, data: data as object })
    const paySn = `P${callsTo('submit').length}`
    const answers: Record<string, unknown> = {
      confirm: { storeGroupList: [{ storeId: 1 }] },
      payMethod: [{ payMethod: 'alipay', payType: 'MWEB' }],
      submit: { paySn },
      payInfo: { paySn, dealState: 3, needPay: '12.00' },
      doPay: { payData: 'signed' },
    }
    return { status: 200, data: { state: 200, data: answers[path] ?? null } }
  },
}))
const callsTo = (path: string) => asked.filter((one) => one.path === path)

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('who pays again after a payment app has failed pays the same order', async () => {
  const page = router.relaunch({ path: '/expackage/order/pay_offline', query: { goodsId: '1', productId: '1' } })!
  const { result: payment, close } = onPage(useShopPayment, page)
  payment.amount.moneyPut('12')
  await vi.advanceTimersByTimeAsync(200)
  for (let tap = 0; tap < 2; tap++) {
    payment.clickPay()
    await vi.advanceTimersByTimeAsync(3000)
    expect(payment.ableClick.value).toBe(true)
  }
  expect(callsTo('doPay').map(({ data }) => data)).toMatchObject([{ paySn: 'P1' }, { paySn: 'P1' }])
  close()
})
