import { expect, test, vi } from 'vitest'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { noteSuccess, useSuccess } from './useSuccess'

const DUE = { state: 200, data: { paySn: 'P' } }
const OVER = { state: 267, msg: '该订单已支付' }
const backend = vi.hoisted(() => ({ payInfo: {} as object, orderState: 10, asked: 0 }))
vi.mock('@/api/business/front/orderPay', () => ({ orderPayPayInfo: async () => (backend.asked++, backend.payInfo) }))
vi.mock('@/api/business/front/orderInfo', () => ({
  orderInfoList: async () => ({ state: 200, data: { list: [{ paySn: 'P', orderState: backend.orderState }] } }),
  orderInfoDetail: async () => ({ state: 200, data: { orderState: backend.orderState } }),
}))
vi.spyOn(Page.prototype, 'isTop', 'get').mockReturnValue(true)
vi.useFakeTimers()
const later = () => vi.advanceTimersByTimeAsync(6000)

test.each([
  ['a payment that arrives late', { isPayment: true }, OVER, 20, true],
  ['a payment that never comes', { isPayment: true }, DUE, 10, false],
  ['a closed order', { isPayment: true }, OVER, 50, false],
  ['a confirmed receipt', {}, DUE, 40, true],
  ['an order on its way', {}, DUE, 30, false],
])('an address alone tells of no success: %s', async (_, kind, payInfo, orderState, isDone) => {
  Object.assign(backend, { payInfo: DUE, orderState: 10 })
  const { result, close } = onPage(() => useSuccess('P', kind))
  await later()
  expect(result.isDone.value).toBe(false)
  Object.assign(backend, { payInfo, orderState })
  await later()
  expect(result.isDone.value).toBe(isDone)
  close()
})

test('what the app has seen succeed is told at once, also after a reload, and of no other order', async () => {
  Object.assign(backend, { payInfo: DUE, asked: 0 })
  noteSuccess('P')
  const [own, other] = ['P', 'Q'].map((sn) => onPage(() => useSuccess(sn, { isPayment: true })))
  expect([own.result.isDone.value, other.result.isDone.value, backend.asked]).toEqual([true, false, 1])
  storage.clear()
  own.close()
  other.close()
})
