/*
 * Tests the after-sale steps on a fresh world each time: partial refunds, the way the money goes
 * back, expired deadlines and notices for gifts. Cases are opened directly or with seedCase, and
 * the checks look at what the steps leave in balances, orders, logs and notices.
 */
import { expect, test } from 'vitest'
import { cents } from '../../core'
import { makeWorld } from '../../market'
import { shipOrder } from '../order/orders'
import { order } from '../order/seed'
import { seedCase } from './seed'
import { applyAfterSaleDeadlines, openCases, play } from './steps'

const asked = { afsType: 3, applyReasonContent: '拍错了' }

test('refunding an unsent order piece by piece returns exactly what was paid, freight last, and closes it', () => {
  const world = makeWorld()
  const [member] = world.members
  const before = cents(member.balance)
  const bought = order(world, ['散养土鸡蛋', '咸鸭蛋'], 1, 20)
  // Sets the freight to 6 and shifts the payment by the same difference, so the order's sums still
  // agree.
  bought.actualPayment += 6 - bought.expressFee
  bought.expressFee = 6
  // The order has one piece of its first line and two of its second, so the third refund is the
  // last and should carry the freight.
  for (const line of [bought.lines[1], bought.lines[0], bought.lines[1]]) {
    const wishes = [{ line, pieces: 1 }]
    // The amount is checked before any case is added, so this refusal does not block the valid
    // application that follows.
    expect(() => openCases(world, bought, wishes, { ...asked, amount: 999 })).toThrow()
    const [one] = openCases(world, bought, wishes, asked)
    // A line with an open case takes no second application.
    expect(() => openCases(world, bought, wishes, asked)).toThrow()
    play(world, one, 'agree')
    play(world, one, 'refund')
    expect(() => play(world, one, 'refund')).toThrow()
  }
  const paidBack = world.afterSales.filter(({ orderSn }) => orderSn === bought.orderSn)
  expect(paidBack.map((one) => one.returnExpressFee)).toEqual([0, 0, 6])
  expect(cents(member.balance) - before).toBe(cents(bought.actualPayment))
  expect(bought.orderState).toBe(50)
  expect(bought.orderLogs.map((log) => log.orderStateLog)).toEqual([10, 20, 50])
})

test('the refund of a WeChat payment goes back to WeChat, not to the balance', () => {
  const world = makeWorld()
  const { balance } = world.members[0]
  const bought = order(world, ['井盐'], 30, 20)
  bought.paymentName = '微信支付'
  const one = seedCase(world, bought, 3, ['agree', 'refund'])
  expect(one.logs.at(-1)!.content).toContain('原路退回')
  expect(world.members[0].balance).toBe(balance)
})

test('a return that shop and buyer ignore is accepted, then cancelled, and the order gets its old state back', () => {
  const world = makeWorld()
  const bought = order(world, ['井盐'], 300, 40)
  // The shop's limit of 48 hours and the buyer's of 120 add up to 168, so after 200 hours both
  // have passed and one call must take both steps.
  const one = seedCase(world, bought, 1, [], 200)
  expect(bought.orderState).toBe(60)
  applyAfterSaleDeadlines(world)
  expect(one.logs.map(({ state }) => state)).toEqual([101, 201, 400])
  // The order returns to 40, the state it had before the case, because no piece was refunded.
  expect(bought.orderState).toBe(40)
})

test('when a gift is returned, the friend is told to send it back, and the giver that the money is refunded', () => {
  const world = makeWorld()
  const [giver, friend] = [1001, 1002]
  const given = world.orders.find((one) => one.memberId === giver && one.gift?.receiveMemberId === friend)!
  given.gift!.giftState = 5
  // A return needs a sent order, so the gift is shipped before the case opens.
  shipOrder(world, given)
  const one = seedCase(world, given, 1, ['agree', 'send', 'receive', 'refund'])
  const told = world.notices.filter(({ msgContent }) => msgContent.includes(one.afsSn))
  // The giver's refund notice comes first in the list although it was sent later.
  expect(told.map(({ memberId, msgContent }) => [memberId, /寄回|退回账户/.exec(msgContent)?.[0]])).toEqual([
    [giver, '退回账户'],
    [friend, '寄回'],
  ])
})
