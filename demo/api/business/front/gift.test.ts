/*
 * Checks who may open, see, cancel and share a gift. `sentGift` makes a new world for each test
 * and returns one sent gift with `ask`, which calls a handler as a chosen member. The handlers
 * change that world directly, so the order of the calls within a test matters.
 */
import { expect, test } from 'vitest'
import { giftStateOf } from '../../../areas/order/gifts'
import type { Call, Handler } from '../../../core'
import { makeWorld } from '../../../market'
import gift from './gift'
import orderGift from './orderGift'
import orderInfo from './orderInfo'
import orderOperate from './orderOperate'

const [GIVER, FRIEND, STRANGER] = [1001, 1002, 1003]
const answers = Object.entries({ ...gift, ...orderGift, ...orderInfo, ...orderOperate }) as [string, Handler][]

function sentGift() {
  const world = makeWorld()
  // State 2 is a gift that was sent and not yet opened.
  const order = world.orders.find((one) => one.memberId === GIVER && giftStateOf(one) === 2)!
  const { orderSn, createTime } = order
  const ask = (memberId: number, path: string, more = {}) => {
    const member = () => world.members.find((one) => one.memberId === memberId)!
    // The handlers read the same order number under different names, so all of them are filled in.
    // `more` comes last and can replace a value, such as the `createTime` that opens the gift.
    const data = { orderSn, orderGiftId: orderSn, giftId: orderSn, createTime, ...more }
    // The first route that ends with the path is used. `/gift/updateAddress` needs its longer form
    // because `orderOperate` has an `updateAddress` too.
    const [, answer] = answers.find(([route]) => route.endsWith(path))!
    return answer({ world, data, member, guest: member, headers: {}, knobs: {} } as unknown as Call)
  }
  return { order, ask }
}

test('only the first friend can open a gift, and only with the key of its link', () => {
  const { order, ask } = sentGift()
  expect(() => ask(GIVER, '/openGift')).toThrow()
  expect(() => ask(FRIEND, '/openGift', { createTime: '' })).toThrow()
  ask(FRIEND, '/openGift')
  // Even the friend who opened the gift cannot open it a second time.
  for (const again of [FRIEND, STRANGER]) expect(() => ask(again, '/openGift')).toThrow()
  expect(order.gift).toMatchObject({ giftState: 3, receiveMemberId: FRIEND })
})

test('only the giver sees the payment and can cancel, the friend can hide the address, and others see nothing', () => {
  const { ask } = sentGift()
  ask(FRIEND, '/openGift')
  ask(FRIEND, '/gift/updateAddress', { addressId: '204', showAddress: '0' })
  expect(ask(GIVER, '/detail')).toMatchObject({ showAddress: 0 })
  expect(ask(FRIEND, '/detail')).toMatchObject({
    receiverAreaInfo: '河南省周口市扶沟县',
    tradeSn: '',
    actualPayment: '',
  })
  // By now the gift belongs to the friend, so a third member is refused.
  expect(() => ask(STRANGER, '/detail')).toThrow()
  expect(() => ask(FRIEND, '/cancelOrder')).toThrow()
})

test('a refunded gift can be neither shared nor opened', () => {
  const { ask } = sentGift()
  // The refund puts the gift in state 0, from which sharing and opening must both fail.
  ask(GIVER, '/cancelOrder')
  expect(ask(GIVER, '/detail')).toMatchObject({ giftState: 0 })
  expect(() => ask(GIVER, '/giftShare')).toThrow()
  expect(() => ask(FRIEND, '/openGift')).toThrow()
})
