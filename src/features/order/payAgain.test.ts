/*
 * Checks which address `payAgain` opens for orders from the list and from the order page, and how
 * it treats an expired red packet. Requests and dialogs are mocked, and a spy on `router.navigate`
 * collects the addresses in `opened`, which is emptied before each test. `expired` is not reset
 * there, so the value set in the last test stays.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { formatAddress, parseAddress, router, type Page } from '@/platform/page'
import { payAgain } from './payAgain'
import type { Order } from './record'
import { orderOf, rowOf } from './testing'

/**
 * `vi.mock` factories are moved above the imports, so what they use must be hoisted too. It is an
 * object because the mock reads `value` at each call, which lets a test change the answer midway.
 */
const expired = vi.hoisted(() => ({ value: false }))
vi.mock('@/api/business/front/orderPay', () => ({
  orderPayCheckRedPacketExpired: async () => ({ state: 200, data: { expired: expired.value } }),
}))
vi.mock('@/api/business/front/orderInfo', () => ({ orderInfoList: async () => ({ state: 200, data: [] }) }))
// The dialog is confirmed at once, so an expired red packet leads straight to `cancel`.
vi.mock('@/platform/ui', () => ({ modal: async () => true, toast: () => {} }))

const opened: string[] = []
/**
 * `payAgain` uses only these two members of the page. `wait` hands the promise back unchanged.
 */
const page = { isTop: true, wait: (work) => work } as Page
beforeEach(() => {
  opened.length = 0
  // Parsing and formatting bring addresses given as text or as an object into one form for
  // comparison. The result null means there is no cashier page, so the toast about orders
  // submitted together is never shown.
  vi.spyOn(router, 'navigate').mockImplementation(
    (address) => (opened.push(formatAddress(parseAddress(address))), null),
  )
})

const balance = { orderSubState: 102 }
/**
 * With `depositRemainTime` 0 the balance can be paid. The cases below also cover -9 and a missing
 * value, which becomes NaN; neither is greater than 0, so both count as open.
 */
const ladder = { ...balance, advanceDeposit: 5, needAdvanceDeposit: 5, depositRemainTime: 0 }
const presale = { ...balance, depositAmount: 5, needDepositAmount: 5, remainEndTime: 60 }
/**
 * The numbers come from the defaults in `lineOf` and the shared record: goods 12, product 13, one
 * piece, order 1.
 */
const BALANCE = '/expackage/order/confirmOrder?goodsId=12&productId=13&numbers=1&ifcart=2&orderSn=1'

test.each<[string, Order, string]>([
  ['order in the list', rowOf(), '/expackage/order/pay?paySn=3&payMethodType=orderList'],
  [
    'gift order in the list',
    rowOf({ giftOrderType: 2 }),
    '/expackage/order/pay?paySn=3&payMethodType=orderList&giftBuy=1',
  ],
  ['ladder group balance in the list', rowOf({ orderType: 105, ...balance, depositRemainTime: 0 }), BALANCE],
  [
    'order in the list with an empty `childOrdersVOS`',
    { ...rowOf({ orderType: 105, ...balance, depositRemainTime: 0 }), childOrdersVOS: null } as Order,
    BALANCE,
  ],
  ['order page', orderOf(), '/expackage/order/pay?paySn=3&payMethodType=orderDetail'],
  [
    'ladder group balance in the list, which opened some seconds ago',
    rowOf({ orderType: 105, ...balance, depositRemainTime: -9 }),
    BALANCE,
  ],
  ['ladder group balance in the list, without an opening time', rowOf({ orderType: 105, ...balance }), BALANCE],
  [
    'ladder group balance on the order page',
    orderOf({ orderType: 105, ...balance, ladderGroupDetailInfo: ladder }),
    BALANCE,
  ],
  [
    'ladder group balance on the order page, which opened some seconds ago',
    orderOf({ orderType: 105, ...balance, ladderGroupDetailInfo: { ...ladder, depositRemainTime: -9 } }),
    BALANCE,
  ],
  ['presale balance on the order page', orderOf({ orderType: 103, ...balance, presellInfo: presale }), BALANCE],
  [
    'presale deposit on the order page',
    orderOf({ orderType: 103, orderSubState: 101, presellInfo: presale }),
    '/expackage/order/pay?paySn=3&payMethodType=orderDetail',
  ],
])('the pay button opens the right page: %s', async (_, order, address) => {
  await payAgain(page, order, vi.fn())
  expect(opened).toEqual([address])
})

test('an order whose red packet has expired cannot be paid, only cancelled', async () => {
  // The red packet is checked only for type 603, in state 10, and for an order from the list, so
  // `rowOf` is needed here.
  const order = rowOf({ orderType: 603 })
  const cancel = vi.fn()
  await payAgain(page, order, cancel)
  expect([opened.length, cancel.mock.calls.length]).toEqual([1, 0])
  // The buyer has opened another page before the response arrives.
  await payAgain({ ...page, isTop: false } as Page, order, cancel)
  // Still the one address from the first call: with `isTop` false, `payAgain` returns after the
  // response without opening anything.
  expect(opened).toHaveLength(1)
  expired.value = true
  await payAgain(page, order, cancel)
  expect([opened.length, cancel.mock.calls]).toEqual([1, [[order]]])
})
