/*
 * Tests who can be bound to whom, and follows a commission from payment through receipt to refund.
 * Each test makes its own world but uses seeded members and goods, so a change to the seed can
 * alter the results.
 */
import { expect, test } from 'vitest'
import { cents } from '../../core'
import { makeWorld } from '../../market'
import { memberOf } from '../account/find'
import { seedCase } from '../afterSale/seed'
import { newOrder } from '../order/newOrder'
import { payOrder, receiveOrder, shipOrder } from '../order/orders'
import { earningsOf } from './commission'
import { bind } from './promoters'
import { PROMOTER } from './seed'

test('a member is bound to one promoter only, and never in a circle', () => {
  const world = makeWorld()
  const [top, buyer] = [PROMOTER.memberId, 1002].map((id) => memberOf(world, id))
  // Both calls must fail: the first would bind the promoter to itself, the second to 3201, whom it
  // invited.
  bind(world, top, top.memberId)
  bind(world, top, top.memberId + 1)
  // 1003 is no promoter, 3201 is accepted, and 3200 comes too late because the buyer is already
  // bound.
  for (const id of [1003, top.memberId + 1, top.memberId]) bind(world, buyer, id)
  expect([top.spreaderMemberId, buyer.spreaderMemberId]).toEqual([0, top.memberId + 1])
})

test('both promoters get their commission when the order is received, and lose it after a refund', () => {
  const world = makeWorld()
  const levels = [PROMOTER.memberId + 1, PROMOTER.memberId].map((id) => memberOf(world, id))
  // Seeded orders may have paid commission already, so the test compares gains and not balances.
  const before = levels.map(({ balance }) => cents(balance))
  const gained = () => levels.map(({ balance }, at) => cents(balance) - before[at])
  const [product] = world.spreaderGoods[0].products
  // 5 yuan are 500 cents. The ratios 80 and 20 split them into the 400 and 100 expected below.
  product.commission = 5
  bind(world, memberOf(world, 1002), levels[0].memberId)
  const order = newOrder(world, 1002, [[product.productId, 1]])
  world.orders.push(order)
  payOrder(world, order, '微信支付')
  shipOrder(world, order)
  expect(gained()).toEqual([0, 0])
  receiveOrder(world, order)
  expect(gained()).toEqual([400, 100])
  const refund = seedCase(world, order, 3, [], 0)
  // `followRefund` acts on state 300. The only piece is returned, so the row ends in state 2.
  world.announce('after-sale-moved', { ...refund, state: 300 })
  expect([gained(), world.spreaderOrders.at(-1)!.commissionState]).toEqual([[0, 0], 2])
})

test.each(['no-orders', 'two-orders-to-pay'])('in the state "%s", promoters have no earnings', (state) =>
  expect(earningsOf(makeWorld(state), PROMOTER.memberId)).toEqual([]),
)
