// @vitest-environment node
import { expect, test } from 'vitest'
import { Refusal, type Call, type Fields } from '../../../core'
import { hooks, makeWorld } from '../../../market'
import { routes } from '../../../routes'
import { memberOf } from '../../account/find'
import { PAY_PASSWORD } from '../../account/seed'
import { APPROVED, MATCHMAKER, SUITOR, WITHOUT_QUOTA } from '../seed'
import { ACCEPTED_ROUND, AGREED_ITEM, OPEN_ITEM, orderIn } from './seed'

/** Creates a market. Its `ask` returns the `data` of a response, or the refusal. */
function market() {
  const world = makeWorld()
  const member = ({ memberId } = APPROVED) => memberOf(world, memberId)
  function ask(route: string, data: object = {}, who = APPROVED): Fields[string] {
    // Hooks are looked up by their plain name first. Otherwise the first space gains the API
    // prefix, so "GET ly/api/order/detail" becomes "GET v3/zozorazor/ly/api/order/detail".
    const run = hooks.get(route)?.run ?? routes.get(route.replace(' ', ' v3/zozorazor/'))!
    try {
      return run({
        world,
        data: { mobile: who.mobile, ...data },
        member: () => member(who),
        knobs: {},
      } as unknown as Call)
    } catch (error) {
      // Refusals become return values so that tests can compare them; other errors still fail the
      // test.
      if (error instanceof Refusal) return error
      throw error
    }
  }
  const stateOf = (orderId: number) => ask('GET ly/api/order/detail', { orderId }).orderStatus
  // Balance changes against 2000, as [APPROVED, MATCHMAKER]. It is a function because the balances
  // have to be read after the steps of a test.
  return { ask, stateOf, gains: () => [member().balance - 2000, member(MATCHMAKER).balance - 2000] }
}

test('other people cannot read an order or its offers, and a matchmaker without quota cannot quote', () => {
  const { ask } = market()
  // Covers three reads by people outside the order or negotiation, then a quote by a matchmaker
  // who has no quota.
  expect([
    ask('GET ly/api/order/detail', { orderId: orderIn(3) }, SUITOR),
    ask('GET ly/api/bargain/list', { orderId: AGREED_ITEM }, WITHOUT_QUOTA),
    ask('GET mm/api/order/detail', { orderId: orderIn(3) }, WITHOUT_QUOTA),
    ask('POST mm/api/quote/submit', { itemId: AGREED_ITEM, quoteAmt: 500 }, WITHOUT_QUOTA),
  ]).toEqual(Array(4).fill(expect.any(Refusal)))
})

test('an order needs the newest agreed price, and repeating its request creates no second order', () => {
  const { ask } = market()
  const choice = { itemId: AGREED_ITEM, mmId: MATCHMAKER.memberId, quoteId: ACCEPTED_ROUND, quoteVersion: 2 }
  const price = () => ask('POST ly/api/order/quote', choice).snapshotId
  const order = (snapshotId: number, requestId = 'A') =>
    ask('POST ly/api/order/create', { ...choice, snapshotId, requestId })
  // Taken before the new quote, so that this snapshot is out of date once the new price is
  // accepted.
  const old = price()
  ask('POST mm/api/quote/submit', { itemId: AGREED_ITEM, quoteAmt: 640 }, MATCHMAKER)
  ask('ly-audit', { what: 'quote' }, MATCHMAKER)
  // Passing the audit only opens a round. The payable amount stays at 600 until the member
  // accepts.
  expect(ask('POST ly/api/order/quote', choice).payableAmt).toBe(600)
  const { roundId } = ask('GET ly/api/bargain/list', { orderId: AGREED_ITEM }).at(-1)
  ask('POST ly/api/bargain/respond', { roundId, accept: 1 })
  // The snapshot is compared with the current agreed price, so accepting 640 makes the earlier one
  // stale.
  expect(order(old).state).toBe('QUOTE_VERSION_STALE')
  const made = order(price())
  // Request A is repeated with a fresh snapshot and still returns the first order, so the request
  // id decides. Request B is a new attempt for the same match and gets refusal 200106.
  expect([made.payableAmt, order(price()), order(price(), 'B').state]).toEqual([660, made, 200106])
})

test('if one member wants no matchmaker, phone numbers are exchanged once the other member agrees', () => {
  const { ask } = market()
  // Searches the serialized messages, so the text is found in whichever field holds it, and reads
  // them anew on each call.
  const news = () => JSON.stringify(ask('GET ly/api/message/list', { category: 'all' }))
  ask('POST ly/api/match/decide', { itemId: OPEN_ITEM, decision: 1 })
  // The same decision is sent again, now with the reason that asks to go on without a matchmaker.
  ask('POST ly/api/match/decide', { itemId: OPEN_ITEM, decision: 1, reason: '自助牵线互选' })
  expect(news()).not.toContain('已交换联系方式')
  // This hook plays the other member, whose agreement is what was still needed.
  ask('ly-peer', { what: 'interest', mobile: APPROVED.mobile })
  expect(news()).toContain('已交换联系方式')
})

test('offers made before any quote go to the first matchmaker who quotes, in three rounds at most', () => {
  const { ask } = market()
  ask('ly-peer', { what: 'interest' })
  ask('POST ly/api/match/decide', { itemId: OPEN_ITEM, decision: 1 })
  const offer = (quoteAmt: number) =>
    ask('POST ly/api/bargain/submit', { orderId: OPEN_ITEM, proposerRole: 1, quoteAmt })
  // The third offer is refused because the last round is reserved for a matchmaker.
  expect([500, 520, 540].map(offer)).toEqual([undefined, undefined, expect.any(Refusal)])
  ask('POST mm/api/quote/submit', { itemId: OPEN_ITEM, quoteAmt: 600 }, MATCHMAKER)
  ask('ly-audit', { what: 'quote' }, MATCHMAKER)
  // The matchmaker sees all three rounds too, which shows that the two earlier offers were
  // assigned to them by the quote.
  for (const who of [APPROVED, MATCHMAKER])
    expect(ask('GET ly/api/bargain/list', { orderId: OPEN_ITEM }, who)).toMatchObject(
      [1, 2, 3].map((roundNo) => ({ roundNo })),
    )
})

// Columns are the refunded share, final status, gains of member and matchmaker, and fee less
// commission. At 0.5, half of 600 stays with the matchmaker, and 270 remains after commission. The
// member receives 350, which is the other half plus the deposit. At 0 no money moves, and the
// order waits at 6.
test.each([
  [0, 6, [0, 0], 540],
  [0.5, 8, [350, 270], 270],
  [1, 1, [650, 0], 0],
])('a dispute over 600 yuan that refunds the share %d ends in status %i', (share, state, gains, net) => {
  const it = market()
  it.ask('ly-audit', { what: 'dispute', share })
  expect([it.stateOf(orderIn(7)), it.gains()]).toEqual([state, gains])
  const { serviceFee, commissionAmt } = it.ask('GET ly/api/order/detail', { orderId: orderIn(7) })
  expect(serviceFee - commissionAmt).toBe(net)
})

test('a reported no-show stops the settlement until the dispute is decided', () => {
  const { ask, stateOf } = market()
  const id = orderIn(5)
  const { appointId } = ask('GET ly/api/meet/detail', { orderId: id })
  ask('POST ly/api/meet/no-show', { appointId, feedback: '等了一小时' })
  // The order shows as disputed and takes no second dispute.
  expect(ask('GET ly/api/order/detail', { orderId: id })).toMatchObject({ orderStatusDesc: '争议中', canDispute: 0 })
  // A wrong code must be refused without recording attendance, or the next confirmation would
  // prove nothing.
  expect(ask('POST ly/api/meet/confirm', { appointId, confirmType: 2, checkinCode: '1234' }).msg).toBe('签到码不正确')
  // Attendance can still be completed during the dispute and brings the order to 6.
  ask('POST ly/api/meet/confirm', { appointId, confirmType: 1 })
  ask('ly-time', { what: 'dispute', id })
  // Time has moved on, but the open dispute keeps the order at 6 instead of settling it.
  expect(stateOf(id)).toBe(6)
  ask('ly-audit', { what: 'dispute', id, result: 3 })
  expect(stateOf(id)).toBe(8)
})

test('a refund returns the payment, and one use to the package that gave the discount', () => {
  const { ask, stateOf, gains } = market()
  const orderId = orderIn(3)
  ask('POST ly/api/order/refund/apply', { orderId, requestId: 'A' })
  // A different request id, so this is a second application and not a repeat of the first; it is
  // refused while the first is pending.
  expect(ask('POST ly/api/order/refund/apply', { orderId, requestId: 'B' })).toBeInstanceOf(Refusal)
  ask('ly-audit', { what: 'refund' })
  // The whole payment of 620 comes back, and the matchmaker neither gains nor loses.
  expect([stateOf(orderId), gains()]).toEqual([1, [620, 0]])
  expect(ask('GET ly/api/member/rights/log', { limit: 1 })).toMatchObject([{ actionTypeDesc: '退回', qty: 1 }])
})

test('a year card pauses a month card, which continues after the year card was refunded', () => {
  const { ask } = market()
  const own = (route: string, data?: object) => ask(route, data, SUITOR)
  const states = () => own('GET ly/api/member/rights').map((one: Fields) => [one.rightsStatus, one.remainDays])
  // Buys package 1 and then package 3, and keeps only the second order, the year card, for the
  // refund below.
  const [, year] = [1, 3].map((packageId) => {
    const order = own('POST ly/api/member/order/create', { packageId, idempotentKey: packageId })
    own('POST ly/api/member/order/pay', { moNo: order.moNo, payChannel: 4, payPwd: PAY_PASSWORD, idempotentKey: 'P' })
    return order
  })
  // The year card is in force (2) with 365 days, while the month card is paused (7) with its 30
  // days intact.
  expect(states().flat()).toEqual([2, 365, 7, 30])
  expect(own('POST ly/api/member/refund/apply', { moId: year.moId }).refundAmt).toBe(299)
  own('ly-audit', { what: 'package-refund' })
  // After the refund the year card is at 6 with no days left, and the month card is back in force
  // with all 30 days.
  expect(states().flat()).toEqual([6, 0, 2, 30])
})
