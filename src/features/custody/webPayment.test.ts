/*
 * Runs `handlePayment` against a mocked login, payment dialog and backend, and checks which
 * package reaches the dialog and which ending comes back.
 */
import { expect, test, vi } from 'vitest'
import { handlePayment } from './webPayment'

/**
 * `vi.mock` factories run before the imports, so the objects they use must be hoisted too.
 */
const runtime = vi.hoisted(() => ({ login: async () => 'code', requestPayment: vi.fn(async (_given: object) => {}) }))
/**
 * The two values differ to reveal the choice: `isLong: true` becomes 1 and takes `package`, a
 * record without it takes `packageValue`.
 */
const payData = vi.hoisted(() => ({ package: 'custody', packageValue: 'plain' }))
vi.mock('@/platform/miniProgram', () => ({ miniRuntime: runtime }))
vi.mock('@/api/business/front/orderPay', () => ({ orderPayDoPay: async () => ({ state: 200, data: { payData } }) }))
const pay = (record: object) => handlePayment(encodeURIComponent(JSON.stringify(record)))

test.each([
  [
    'with payment data',
    { payParams: payData, orderSn: 'O', paySn: 'P', isLong: true, h5Url: 'h?a=1' },
    'custody',
    'h?a=1&paySuccess=1&paySn=O',
  ],
  ['without payment data', { payParams: {}, paySn: 'P', isBack: 1, h5Url: 'h' }, 'plain', 'h?paySuccess=1&paySn=P'],
])('a payment %s succeeds and opens the web page again', async (_, record, prepaid, url) => {
  expect(await pay(record)).toEqual({ text: '支付成功', isPaid: true, url })
  expect(runtime.requestPayment.mock.lastCall?.[0]).toMatchObject({ package: prepaid, signType: 'MD5' })
})

test('after a failed payment, the address of the web page does not report a success', async () => {
  // The rejection applies to the next call only. The second `handlePayment` below never gets that
  // far, because `{no` is not JSON.
  runtime.requestPayment.mockRejectedValueOnce(new Error('cancelled'))
  expect(await pay({ paySn: 'P', h5Url: 'h', isBack: 1 })).toEqual({ text: '支付失败', url: 'h', isBack: true })
  expect(await handlePayment('%7Bno')).toEqual({ text: '支付参数解析失败' })
})
