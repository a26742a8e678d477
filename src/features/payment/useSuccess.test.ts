import { expect, test, vi } from 'vitest'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { noteSuccess, useSuccess } from './useSuccess'

const DUE = { state: 200, data: { paySn: 'P' } }
const OVER = { state: 267, msg: '该订单已支付' }
const UNKNOWN = { state: 255, msg: '支付单不存在' }
const backend = vi.hoisted(() => ({ payInfo: {} as object, orderState: 10, kind: 1 }))
const asked = vi.hoisted(() => vi.fn())
vi.mock('@/api/business/front/orderPay', () => ({
  orderPayPayInfo: async ({ paySn }: { paySn: string }) => (paySn === 'P' ? backend.payInfo : UNKNOWN),
}))
vi.mock('@/api/business/front/orderInfo', () => ({
  async orderInfoList({ giftOrderType }: { giftOrderType: number }) {
    asked()
    const { kind, orderState } = backend
    return {
      state: 200,
      data: {
        list:
          giftOrderType === kind ? [{ paySn: 'P', orderSn: 'O', parentSn: 'G', orderState, orderSubState: 102 }] : [],
      },
    }
  },
  orderInfoDetail: async () => ({ state: 200, data: { orderState: backend.orderState } }),
}))
vi.spyOn(Page.prototype, 'isTop', 'get').mockReturnValue(true)
vi.useFakeTimers()
const later = () => vi.advanceTimersByTimeAsync(6000)

test.each([
  ['a payment that arrives late', 'P', true, OVER, 20, true],
  ['a gift', 'P', true, OVER, 20, true, 2],
  ['a bank that returns the order number', 'O', true, OVER, 20, true],
  ['a bank that returns several order numbers', 'O,O2', true, OVER, 20, true],
  ['a bank that returns the common number of several orders', 'G', true, OVER, 20, true],
  ['a paid deposit', 'P', true, OVER, 10, true],
  ['a payment that never arrives', 'P', true, DUE, 10, false],
  ['a closed order', 'P', true, OVER, 50, false],
  ['a confirmed receipt', 'O', false, DUE, 40, true],
  ['an order that has not been received yet', 'O', false, DUE, 30, false],
])(
  'the success page shows a success only after the backend has confirmed it: %s',
  async (_, sn, isPayment, payInfo, orderState, isDone, kind = 1) => {
    Object.assign(backend, { payInfo: DUE, orderState: 10, kind })
    const { result, close } = onPage(() => useSuccess(sn, isPayment))
    await later()
    expect(result.isDone.value).toBe(false)
    Object.assign(backend, { payInfo, orderState })
    await later()
    expect(result.isDone.value).toBe(isDone)
    close()
  },
)

test('a success that the app itself has seen is shown at once; for another order the page asks the backend', async () => {
  Object.assign(backend, { payInfo: DUE, orderState: 10 })
  noteSuccess('P')
  asked.mockClear()
  const own = onPage(() => useSuccess('P', true))
  expect([own.result.isDone.value, asked.mock.calls]).toEqual([true, []])
  const other = onPage(() => useSuccess('Q', true))
  await later()
  expect(other.result.isDone.value).toBe(false)
  storage.clear()
  own.close()
  other.close()
})
