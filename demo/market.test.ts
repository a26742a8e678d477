// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { pages } from '../src/config/pages'
import { memberByMobile } from './areas/login/signIn'
import { cancelOrder, refundOrder } from './areas/order/orders'
import { first, order } from './areas/order/seed'
import { submit } from './areas/checkout/submit'
import { doPay, openPayment, payNotice } from './areas/payment/payment'
import { changePoints } from './areas/points/log'
import { shopRow } from './areas/shop/own'
import { BALANCE, changeBalance } from './areas/wallet/balance'
import { coinsOf, coinTotal } from './areas/wallet/packets'
import type { Call } from './core'
import { areas, collections, makeWorld, states } from './market'
import type { World } from './world'

// Only `Date` is faked, so it stands still during a test while real timers go on. The last test
// relies on this when it compares a recorded time with `Date.now()`.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

/**
 * Matches a refusal by its message alone and ignores its other fields.
 */
const refusal = (msg: string) => expect.objectContaining({ msg })
/**
 * The first member pays. The cast lets a call consist of `world` and `data` only.
 */
const pay = (world: World, data: object) => doPay({ world, data } as Call, world.members[0])

test('records do not depend on the order of their first use, nor on changes by an earlier visitor', () => {
  const forwards = makeWorld()
  const backwards = makeWorld()
  for (const name of collections) void forwards[name]
  // Copied before reversing, because `reverse` works in place and would change the shared list of
  // names.
  for (const name of [...collections].reverse()) {
    // Taking an id here and emptying the collection after the comparison play the earlier visitor.
    // A collection made later that depended on either would differ from its twin in `forwards`.
    backwards.newId()
    expect(backwards[name], name).toEqual(forwards[name])
    Object.assign(backwards, { [name]: [] })
  }
})

test('every registered page has a file and an opening, and no file or opening is left over', () => {
  // The slice keeps the slash before the path and drops `.vue`: `../src/routes/a/b.vue` becomes
  // `/a/b`, the form in which pages are registered.
  const files = Object.keys(import.meta.glob('../src/routes/**/*.vue')).map((file) => file.slice(13, -4))
  const registered = Object.keys(pages).sort()
  expect(files.sort()).toEqual(registered)
  // Duplicates are not removed, so a page that two areas open fails as well.
  expect(areas.flatMap((area) => Object.keys(area.openings ?? {})).sort()).toEqual(registered)
})

test('ids of members, shops and goods are unique; every shop has its owner, and every account exists', () => {
  const world = makeWorld()
  const { members, stores, goods } = world
  // Gives the second and later occurrences and skips empty ids: 5, 0, 5, 0 gives just 5.
  const twice = (ids: unknown[]) => ids.filter((id, at) => id && ids.indexOf(id) !== at)
  // Members, shops and vendors share one list, so their ids must also differ from each other's.
  // Mobile numbers and goods ids are checked apart.
  const people = [...members.map((one) => one.memberId), ...stores.flatMap((one) => [one.storeId, one.vendorId])]
  expect([people, members.map((one) => one.memberMobile), goods.map((one) => one.goodsId)].flatMap(twice)).toEqual([])
  for (const { memberId, storeId, vendorId } of stores) {
    expect(members.find((one) => one.memberId === memberId)).toMatchObject({ storeId, vendorId })
  }
  // Compares the accounts themselves with an empty list, so a failure shows which one has no
  // member.
  expect(areas.flatMap((area) => area.accounts ?? []).filter(({ mobile }) => !memberByMobile(world, mobile))).toEqual(
    [],
  )
})

test.each([...states.keys()])('a world can start in the state %s', (state) => {
  expect(() => makeWorld(state)).not.toThrow()
})

test('a seller does not find another shop’s record', () => {
  const world = makeWorld()
  const { orderSn } = order(world, ['洛川红富士苹果'], 1, 20)
  const find = (at: number) => shopRow({ seller: () => world.stores[at] }, world.orders, 'orderSn', orderSn)
  // Finding the order as its own shop comes first; it proves that the refusal below is due to the
  // shop and not to a missing order.
  expect(find(1).orderSn).toBe(orderSn)
  expect(() => find(0)).toThrow(refusal('记录不存在'))
})

test('a paid and refunded order appears in the balance and points logs, and buyer and shop get notices', () => {
  const world = makeWorld('no-coupons')
  const [member] = world.members
  // Copies the two numbers before the purchase, since `member` itself changes with it.
  const { balance, integral } = member
  const data = { productId: first(world, '洛川红富士苹果'), number: 2, addressId: 201, integral: 200 }
  const { paySn, amount } = Object.assign(submit({ world, data }, member), { dealState: 3 })
  pay(world, { paySn, payMethod: 'balance', payPwd: member.payPwd })
  // New orders stand at the end of their list, whereas notices, messages and logs have the newest
  // row first.
  const paid = world.orders.at(-1)!
  expect(world.notices[0]).toMatchObject({
    memberId: member.memberId,
    msgLinkInfo: expect.stringContaining(paid.orderSn),
  })
  expect(world.sellerMessages[0]).toMatchObject({ storeId: 102, msgLinkInfo: expect.stringContaining(paid.orderSn) })

  refundOrder(world, paid, '缺货')
  expect(member).toMatchObject({ balance, integral })
  // The refund is newer and so precedes the spending. Both amounts are positive; `state` tells
  // them apart, as `type` does for the points below.
  expect(world.balanceLogs.slice(0, 2)).toMatchObject([
    { type: BALANCE.refund, state: 1, changeValue: amount },
    { type: BALANCE.spent, state: 2, changeValue: amount },
  ])
  expect(world.pointsLogs.slice(0, 2)).toMatchObject([
    { type: 1, value: 200 },
    { type: 2, value: 200 },
  ])
})

test('spending more than the balance or the points is refused and changes nothing', () => {
  const world = makeWorld()
  // The clone is needed because the records are live: without it, `before` would change along with
  // them and the comparison would prove nothing.
  const books = () => structuredClone([world.members[1], world.balanceLogs, world.pointsLogs])
  const before = books()
  expect(() => changeBalance(world, 1002, -200.01, { type: BALANCE.spent, description: '' })).toThrow(
    refusal('余额不足'),
  )
  expect(() => changePoints(world, 1002, -501, { typeDesc: '', description: '' })).toThrow(refusal('积分不足'))
  expect(books()).toEqual(before)
})

test('coins that expire first are spent first, and cancelling the order returns them', () => {
  const world = makeWorld()
  const [member] = world.members
  const before = structuredClone(coinsOf(world, member.memberId))
  const total = coinTotal(world, member.memberId)
  submit({ world, data: { productId: first(world, '手工桃酥'), number: 1, redPacketType: 1 } }, member)
  const made = world.orders.at(-1)!
  // The first coin is used up to its full amount before another one is touched.
  expect(made.redPackets[0]).toEqual({ redPacketId: before[0].redPacketId, amount: before[0].amount })
  // The coins cover the whole goods amount. Sums of decimals can be off by a tiny fraction, hence
  // the loose comparison.
  expect(coinTotal(world, member.memberId)).toBeCloseTo(total - made.goodsAmount)
  cancelOrder(world, made, '不想买了')
  // Compares every coin, not just the total, so each amount must return to the coin it came from.
  expect(coinsOf(world, member.memberId)).toEqual(before)
})

test('a payment without an order is announced once, even if the payment app reports it twice', () => {
  const world = makeWorld()
  // The spy records the calls and still runs the real method.
  const announce = vi.spyOn(world, 'announce')
  const payment = openPayment(world, [], { memberId: 1001, amount: 50, purpose: 'test' })
  const given = pay(world, { paySn: payment.paySn, payMethod: 'wx' })
  // Starting the payment announces nothing yet; that waits for the payment app's report.
  expect(announce).not.toHaveBeenCalled()
  payNotice(world, given, true)
  payNotice(world, given, true)
  // Comparing the full list of calls also proves that the second report added none.
  expect(announce.mock.calls).toEqual([['payment-settled', payment, Date.now()]])
})
