/*
 * Checks the rules for product ids, quantities, order actions and deadlines with values at or near
 * their limits.
 */
import { expect, test } from 'vitest'
import { actionsOf, askedProduct, deadlineOf, editNum, timeLeftText } from './rules'

test('the product id in a scanned code is decoded twice and replaces that of the query', () => {
  // Decoding gives '12%2C34' and then '12,34', of which the part before the comma is the id.
  expect(askedProduct({ scene: '12%252C34', productId: '9' })).toBe('12')
})

// Text that is no plain whole number from 1 up becomes 1, but '7件' keeps its leading 7. The limit
// is the stock or 999, whichever is lower, and the result is 1 even without stock.
test.each([
  ['05', 'edit', 50, 1],
  ['2.5', 'edit', 50, 1],
  ['', 'edit', 50, 1],
  ['-3', 'edit', 50, 1],
  ['7件', 'edit', 50, 7],
  ['80', 'edit', 50, 50],
  ['1200', 'edit', 5000, 999],
  [999, 'add', 5000, 999],
  [1, 'add', 0, 1],
  ['4', 'add', 50, 5],
  [1, 'reduce', 50, 1],
] as const)('from the quantity %j, the action "%s" with a stock of %i gives %i', (typed, action, stock, pieces) => {
  expect(editNum(typed, action, stock)).toBe(pieces)
})

test.each([
  [20, 1, []],
  [30, 1, ['logistics', 'receive']],
  [30, 2, ['receive']],
  [40, 2, ['delete']],
])('an order in state %i with `isVirtualGoods` %i offers the actions %j', (orderState, isVirtualGoods, actions) => {
  expect(actionsOf({ orderState, isVirtualGoods })).toEqual(actions)
})

test('an order’s deadline is a full minute, and less than two minutes before it no time is shown', () => {
  const createTime = '2026-01-05 10:05:40'
  // One day after the creation, with the 40 seconds cut off. Months count from 0 in `Date`.
  expect(deadlineOf({ orderState: 10, createTime })).toBe(+new Date(2026, 0, 6, 10, 5))
  expect(deadlineOf({ orderState: 30, createTime, autoReceiveTime: '' })).toBeNaN()
  // 86460 seconds are one day and one minute; 110 seconds are below the limit of 120 and give an
  // empty text.
  expect([86460, 9000, 120, 110].map(timeLeftText)).toEqual(['1 天 0 小时 1 分钟 ', '2 小时 30 分钟 ', '2 分钟 ', ''])
})
