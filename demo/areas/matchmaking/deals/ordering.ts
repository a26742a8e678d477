/*
 * Turns an accepted quote into a paid deal in three steps that share the world's stored records. A
 * price snapshot is stored first, a deal is then made from that snapshot, and the payment of the
 * deal is started last. Rounds, packages and the clock can change between the first two steps, so
 * making the deal checks the quote, the discount and the time again instead of relying on the
 * snapshot alone.
 */
import type { QuoteSnapshot } from '@/api/zozorazor/deals'
import { DAY, MINUTE, refuse, sameId, timeText, type Call } from '../../../core'
import type { World } from '../../../world'
import { accountOf, ownAccount } from '../accounts'
import { ageOf } from '../profile'
import { ratingOf } from './matchmakers'
import { amountItemsOf, dealOfItem, DISCOUNT, orderRow, ownDeal, payableOf, roundsOf, tellAll } from './orders'
import { moveUse, withUseLeft } from './packages'
import { distanceOf, ownPair } from './picks'
import type { Deal } from './records'
import { matchmakerOf, money, nameMaskOf, onceFor, otherOf, ownId, pay } from './shared'

const STALE = 'QUOTE_VERSION_STALE'

/**
 * Keeps the stored order of the rounds, so `at(-1)` on the result is the last accepted round of
 * this matchmaker for the match.
 */
const acceptedFrom = (world: World, itemId: number, mmId: unknown) =>
  roundsOf(world, itemId).filter((round) => round.roundStatus === 2 && sameId(round.mmId, mmId))

export function makeSnapshot(call: Call): QuoteSnapshot {
  const { world, data } = call
  const own = ownAccount(call)
  const pair = ownPair(call, data.itemId)
  const accepted = acceptedFrom(world, pair.itemId, data.mmId)
  // The quote sent must be among the accepted ones, but the price comes from the last accepted
  // one. With accepted rounds of 400 and then 450, sending the ID of the first still gives 450.
  // Passing this check also proves that the list is not empty, which `at(-1)!` relies on.
  if (!accepted.some(({ roundId }) => sameId(roundId, data.quoteId))) refuse(255, '该报价尚未被接受')
  const { quoteAmt: serviceFee, mmId = 0 } = accepted.at(-1)!
  // The discount here only shows that a use is available now. No use is spent until createDeal.
  const snapshot = {
    snapshotId: world.newId(),
    memberId: own.memberId,
    itemId: pair.itemId,
    mmId,
    serviceFee,
    discount: withUseLeft(world, own.memberId, 1) ? DISCOUNT : 0,
    validUntil: Date.now() + 15 * MINUTE,
  }
  world.lySnapshots.push(snapshot)
  const other = accountOf(world, otherOf(pair, own.memberId))!
  const { avatar, gender } = other.profile
  return {
    snapshotId: snapshot.snapshotId,
    expireTime: timeText(snapshot.validUntil),
    calcVersion: 'V1.2',
    payableAmt: payableOf(snapshot),
    payModeDesc: '预付托管',
    amountItems: amountItemsOf(snapshot),
    counterpart: {
      avatar,
      nameMask: nameMaskOf(world, other.memberId),
      genderDesc: gender === 1 ? '男' : '女',
      age: ageOf(other.profile),
      regionName: other.regionName,
      distanceKm: distanceOf(own, other),
    },
    matchmaker: {
      nameMask: nameMaskOf(world, mmId),
      verified: 1,
      avgScore: ratingOf(world, mmId),
      serviceYears: matchmakerOf(world, mmId)!.practice.serviceYears,
    },
  }
}

export const createDeal = (call: Call) =>
  onceFor(call, call.data.requestId, () => {
    const { world, data } = call
    const memberId = ownId(call)
    const pair = ownPair(call, data.itemId)
    const { itemId } = pair
    // The lookup first closes unpaid deals that are past their deadline, so such a deal does not
    // block a new one.
    if (dealOfItem(world, itemId)) refuse(200106, '该匹配项已生成订单')
    // Limits the search to the caller's own snapshots of this match. A snapshot made by the other
    // member is refused like an unknown one.
    const own = world.lySnapshots.filter((one) => one.memberId === memberId && one.itemId === itemId)
    const { mmId, serviceFee, discount, validUntil } =
      own.find(({ snapshotId }) => sameId(snapshotId, data.snapshotId)) ?? refuse(255, '价格信息不存在，请重新核算')
    // Looks for a package again, because the one seen at snapshot time may have been used up,
    // refunded or expired since.
    const moId = discount ? withUseLeft(world, memberId, 1)?.moId : undefined
    if (validUntil <= Date.now()) refuse(STALE, '价格已过期，请重新核算')
    // The last accepted quote must still equal the price in the snapshot. A snapshot of 400 fails
    // once a round of 450 has been accepted.
    const isAgreed = acceptedFrom(world, itemId, mmId).at(-1)?.quoteAmt === serviceFee
    if (!isAgreed || (discount && !moId)) refuse(STALE, '报价已更新，请确认新的价格')
    const deal: Deal = {
      orderId: world.newId(),
      orderNo: `LY${world.newSn()}`,
      itemId,
      memberId,
      peerId: otherOf(pair, memberId),
      mmId,
      serviceFee,
      discount,
      moId,
      orderStatus: 2,
      madeAt: Date.now(),
      payUntil: Date.now() + DAY,
      paySn: world.newSn(),
      disputes: [],
      refunds: [],
      reviews: [],
    }
    world.lyOrders.unshift(deal)
    // The use is spent when the order is made, not when it is paid. If the order closes unpaid,
    // currentDeals returns it, which is why the deal keeps `moId`.
    moveUse(world, moId, -1, deal.orderNo)
    tellAll(world, deal, '订单已生成', `应付 ${money(payableOf(deal))}，24 小时内未支付将自动关闭。`)
    return orderRow(world, deal)
  })

export function payDeal(call: Call) {
  const deal = ownDeal(call)
  // ownDeal finds the deal for both members of the pair, so the peer has to be turned away here.
  if (deal.memberId !== ownId(call)) refuse(255, '只有下单人可以支付')
  const bill = { paySn: deal.paySn, amount: payableOf(deal), purpose: 'ly-order', title: '红娘服务费托管' }
  // Status 2 is the one that can be paid. For the rest, `payTime` tells a deal that was paid from
  // one that closed unpaid.
  return pay(call, bill, () => deal.orderStatus !== 2 && refuse(255, deal.payTime ? '该订单已支付' : '订单已关闭'))
}
