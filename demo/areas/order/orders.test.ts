// @vitest-environment node
import { expect, test } from 'vitest'
import { cents, timeText } from '../../core'
import { makeWorld } from '../../market'
import { submit } from '../checkout/submit'
import { bestCoupon, takeCoupon } from '../coupon/coupons'
import { productOf } from '../goods/find'
import type { Pin } from '../promotion/records'
import { sellerDetail } from '../seller/orders/views'
import { cancelOrder, closeLateJoin, payOrder } from './orders'
import { first } from './seed'
import { detailFor, orderRow } from './views'

/**
 * Makes a world for one test and a `buy` that goes through the real checkout instead of the seed
 * helpers. `data` is spread last, so a test can add fields such as `spellTeamId`. The new order is
 * read from the end of `world.orders`.
 */
function market() {
  const world = makeWorld('no-coupons')
  const buy = (name: string, buyer = 0, data = {}) => {
    const member = world.members[buyer]
    const { addressId } = world.addresses.find(({ memberId }) => memberId === member.memberId)!
    submit({ world, data: { productId: first(world, name), number: 1, addressId, ...data } }, member)
    return world.orders.at(-1)!
  }
  return { world, buy }
}

test.each(['大樱桃', '五常稻花香新米'])('the amounts shown for %s (deposit, then balance) add up', (name) => {
  const { world, buy } = market()
  const order = buy(name)
  // Builds the views anew on each call, because the order and its activity change between the
  // expectations. The presale and ladder sections are merged into one object, and a missing one
  // adds nothing.
  const shown = () => {
    const detail = detailFor(world, order, '', order.memberId)
    const stages = { ...detail, ...detail.presellInfo, ...detail.ladderGroupDetailInfo }
    return { ...stages, listed: orderRow(world, order, '').totalMoney }
  }
  // This pays only the deposit: the order stays in state 10 with its balance due.
  payOrder(world, order, '余额支付')
  const activity = world.activities.find(({ promotionId }) => promotionId === order.promotionId)!
  const isLadder = activity.promotionType === 105
  const deposit = order.deposit.toFixed(2)
  if (isLadder) expect(shown()).toMatchObject({ actualPayment: deposit, listed: deposit })
  // Before the balance opens, a presale already shows the remaining amount and a ladder order
  // doesn't.
  expect('remainAmount' in shown()).toBe(!isLadder)

  Object.assign(activity, { remainStartTime: timeText() })
  const { remainAmount, fullDiscountAmount, totalExpress, needRemainAmount, actualPayment } = shown()
  // Compares whole cents to avoid rounding errors. A balance of 80.00, a discount of 10.00 and
  // freight of 5.00 must give 75.00, as 8000 - 1000 + 500 = 7500.
  expect(cents(remainAmount!) - cents(fullDiscountAmount) + cents(totalExpress)).toBe(cents(actualPayment))
  expect(needRemainAmount).toBe(actualPayment)
  const { goodsAmount, fullDiscountAmount: off, expressFee, orderAmount } = sellerDetail(world, order)
  expect(cents(goodsAmount!) - cents(off!) + cents(expressFee!)).toBe(cents(orderAmount!))

  cancelOrder(world, order, '不想买了')
  // The deposit is the only money that was paid, so the amount falls back to it.
  expect(shown().actualPayment).toBe(deposit)
})

test('when a pin group is full, unpaid joiners are cancelled and a payment under way opens a new group', () => {
  const { world, buy } = market()
  const pin = world.activities.find((one): one is Pin => one.promotionType === 102 && one.teams.length > 1)!
  // Picks a group that lacks exactly one member, so the first payment fills it.
  const team = pin.teams.find(({ memberIds }) => memberIds.length === pin.requiredNum - 1)!
  const { spellTeamId } = team
  // All three orders are placed before any payment, while the group still has room.
  const [paid, late, paying] = [0, 1, 0].map((buyer) => buy('连城红心红薯', buyer, { spellTeamId }))
  payOrder(world, paid, '余额支付')
  closeLateJoin(world, late.paySn)
  // `closeLateJoin` is not called for this order, as its payment had started before the group
  // filled up. `payOrder` therefore has to find it another group.
  payOrder(world, paying, '微信支付')
  expect([team.state, paid.orderState, late.orderState, paying.orderState]).toEqual([2, 20, 0, 20])
  expect(paying.spellTeamId).not.toBe(spellTeamId)
  expect(() => buy('连城红心红薯', 1, { spellTeamId })).toThrow(
    expect.objectContaining({ msg: expect.stringMatching('已满员') }),
  )
})

test('the estimated price includes a coupon until this member has used it as often as allowed', () => {
  const { world } = market()
  const [member, other] = world.members
  const { goods } = productOf(world, first(world, '井盐'))!
  // Leaves a single coupon, so that no other one can affect the estimates.
  world.coupons = world.coupons.filter(({ couponName }) => couponName === '新人见面礼')
  // Asks for the member who takes the coupon, for another member and for no member. The coupon
  // takes 5 off the price of 40, hence 35.
  const estimates = () => [member, other, undefined].map((one) => bestCoupon(world, goods, 40, one))
  takeCoupon(world, world.coupons[0], member)
  expect(estimates()).toEqual([35, 35, 35])
  // Sets the coupon to used. Merely holding it left the estimate unchanged; now it becomes null,
  // but for this member alone.
  world.memberCoupons.at(-1)!.useState = 2
  expect(estimates()).toEqual([null, 35, 35])
})
