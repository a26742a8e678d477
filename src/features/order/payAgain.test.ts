import { beforeEach, expect, test, vi } from 'vitest'
import { formatAddress, parseAddress, router } from '@/platform/page'
import { payAgain } from './payAgain'
import type { Order } from './record'
import { orderOf, rowOf } from './testing'

const expired = vi.hoisted(() => ({ value: false }))
vi.mock('@/api/business/front/orderPay', () => ({
  orderPayCheckRedPacketExpired: async () => ({ state: 200, data: { expired: expired.value } }),
}))
vi.mock('@/platform/ui', () => ({ modal: async () => true, toast: () => {} }))

const opened: string[] = []
beforeEach(() => {
  opened.length = 0
  vi.spyOn(router, 'navigate').mockImplementation(
    (address) => (opened.push(formatAddress(parseAddress(address))), null),
  )
})

const balance = { orderSubState: 102 }
const ladder = { ...balance, advanceDeposit: 5, needAdvanceDeposit: 5, depositRemainTime: 0 }
const presale = { ...balance, depositAmount: 5, needDepositAmount: 5, remainEndTime: 60 }
const BALANCE = '/expackage/order/confirmOrder?goodsId=12&productId=13&numbers=1&ifcart=2&orderSn=1'

test.each<[string, Order, string]>([
  ['listed', rowOf(), '/expackage/order/pay?paySn=3&payMethodType=orderList'],
  ['listed gift', rowOf({ giftOrderType: 2 }), '/expackage/order/pay?paySn=3&payMethodType=orderList&giftBuy=1'],
  ['listed ladder balance', rowOf({ orderType: 105, ...balance, depositRemainTime: 0 }), BALANCE],
  ['opened', orderOf(), '/expackage/order/pay?paySn=3&payMethodType=orderDetail'],
  ['opened ladder balance', orderOf({ orderType: 105, ...balance, ladderGroupDetailInfo: ladder }), BALANCE],
  ['opened presale balance', orderOf({ orderType: 103, ...balance, presellInfo: presale }), BALANCE],
  [
    'opened presale deposit',
    orderOf({ orderType: 103, orderSubState: 101, presellInfo: presale }),
    '/expackage/order/pay?paySn=3&payMethodType=orderDetail',
  ],
])('%s', async (_, order, address) => {
  await payAgain(order, vi.fn())
  expect(opened).toEqual([address])
})

test('an order whose red packet has expired can only be cancelled', async () => {
  const order = rowOf({ orderType: 603 })
  const cancel = vi.fn()
  await payAgain(order, cancel)
  expect([opened.length, cancel.mock.calls.length]).toEqual([1, 0])
  expired.value = true
  await payAgain(order, cancel)
  expect([opened.length, cancel.mock.calls]).toEqual([1, [[order]]])
})
