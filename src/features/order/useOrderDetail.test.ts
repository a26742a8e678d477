/*
 * Checks `useOrderDetail` on a test page with a mocked order request that stays open until the
 * test answers it. Each test picks a resolver from the shared `answers`, calls it with an order,
 * and awaits `settled` before it reads the record.
 */
import { expect, test, vi } from 'vitest'
import type { BuyerOrder } from '@/api/business/front/orderInfo'
import { onPage } from '@/platform/page/testing'
import { detailButtons } from './buttons'
import { orderOf } from './testing'
import { useOrderDetail } from './useOrderDetail'

/**
 * Nothing empties this array between tests: the first test counts from index 0, and the second
 * takes the last resolver.
 */
const answers = vi.hoisted(() => [] as ((order: BuyerOrder) => void)[])
vi.mock('@/api/business/front/orderInfo', () => ({
  orderInfoDetail: () => new Promise((resolve) => answers.push((data) => resolve({ state: 200, data }))),
}))
const settled = () => new Promise((resolve) => setTimeout(resolve))

test('the page shows the response to its newest request, even if an older response arrives later', async () => {
  const { result, close } = onPage(() => useOrderDetail('1'))
  void result.record.reload()
  answers[1](orderOf({ orderState: 20 }))
  await settled()
  answers[0](orderOf({ orderState: 10 }))
  await settled()
  expect(result.record.data?.orderState).toBe(20)
  close()
})

test('an unpaid seckill order is shown as closed as soon as its time is over', async () => {
  const { result, close } = onPage(() => useOrderDetail('1'))
  // A `remainTime` of 0 is not above 0, so `withTimeOver` closes the order.
  answers.at(-1)!(orderOf({ orderType: 104, remainTime: 0 }))
  await settled()
  const order = result.record.data!
  expect(order).toMatchObject({ orderStateValue: '交易关闭', refuseReason: '支付超时系统自动取消秒杀订单' })
  expect(detailButtons(order)).toEqual(['delOrder'])
  close()
})
