/*
 * Checks `isPaid` of `orderLookup` against a mocked list that holds one order with payment number
 * 7.
 */
import { expect, test, vi } from 'vitest'
import { orderLookup } from './orderLookup'

const { list } = vi.hoisted(() => ({ list: vi.fn() }))
vi.mock('@/api/business/front/orderInfo', () => ({ orderInfoList: list }))

// The values after the name are order state, sub-state, `isBalance` and the expected result. In
// state 10, sub-state 102 counts as paid only when `isBalance` is false.
test.each([
  ['a deposit that was never paid', 10, 101, false, false],
  ['an ordinary order that is still listed as unpaid', 10, 0, false, false],
  ['a paid deposit', 10, 102, false, true],
  ['a balance that is still due', 10, 102, true, false],
  ['a paid balance', 20, 103, true, true],
  ['a cancelled order', 0, 0, false, false],
])('`isPaid` tells paid orders from others: %s', async (_, orderState, orderSubState, isBalance, isPaid) => {
  list.mockResolvedValue({ state: 200, data: { list: [{ paySn: '7', orderState, orderSubState }] } })
  expect(await orderLookup(() => '7', false, isBalance).isPaid()).toBe(isPaid)
})
