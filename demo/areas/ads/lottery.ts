/*
 * Runs a lottery activity, which is either an ad with coupons or a red packet with cash or goods.
 * Its status is not stored but worked out from its times, `isInvalid` and `winners` whenever it is
 * asked for. `join` checks a member and calls `addJoin`, which starts `draw` once enough have
 * joined. `draw` picks the winners, `award` gives out the prizes, and setting `winners` closes the
 * activity.
 */
import { cents, refuse, sameId, timeText } from '../../core'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import type { Member } from '../account/records'
import { takeCoupon } from '../coupon/coupons'
import { goodsOf, storeOf } from '../goods/find'
import { CASH, GOODS, grantPacket } from '../wallet/packets'
import type { AdLottery, Terms } from './records'

/**
 * The coupon is what tells an ad from a red packet.
 */
export const isAd = ({ terms }: { terms: Terms }) => !!terms.couponId
export const couponOf = (world: World, id: unknown) => world.coupons.find(({ couponId }) => sameId(couponId, id))
export const lotteryOf = (world: World, id: unknown) =>
  world.adLotteries.find((one) => sameId(one.id, id)) ?? refuse(255, '活动不存在')

export const hasJoined = (ad: AdLottery, member?: Member) =>
  ad.joins.some(({ memberId }) => memberId === member?.memberId)
export const winOf = (ad: AdLottery, member?: Member) =>
  ad.winners?.find(({ memberId }) => memberId === member?.memberId)

/** Returns the state as sellers see it: 1 upcoming, 2 running, 3 over, 4 invalid. */
export const statusOf = ({ isInvalid, terms }: AdLottery, now = timeText()) =>
  isInvalid ? 4 : now < terms.startTime ? 1 : now < terms.endTime ? 2 : 3

/** The codes of this and the next two functions are explained in `src/features/ads/rules.ts`. */
export function detailStatus(ad: AdLottery, member?: Member) {
  // A finished draw comes first: it counts as 8 even while the activity's time is still running.
  if (ad.winners) return 8
  return { 1: 1, 2: hasJoined(ad, member) ? 6 : 2, 3: 7, 4: 4 }[statusOf(ad)]
}

/**
 * Codes 4, 7 and 8 have no entry and fall to 4, so the list shows invalid, expired and drawn
 * activities alike.
 */
export const listStatus = (ad: AdLottery, member?: Member) => ({ 1: 1, 2: 2, 6: 3 })[detailStatus(ad, member)] ?? 4

/**
 * Codes 1, 2 and 6 fall to 2, as the draw is still to come.
 */
export const recordStatus = (ad: AdLottery, member: Member) =>
  ({ 4: 4, 7: 5, 8: winOf(ad, member) ? 3 : 6 })[detailStatus(ad, member)] ?? 2

export const nameOf = (world: World, ad: AdLottery) =>
  isAd(ad) ? ad.terms.adName! : `${storeOf(world, ad.storeId)!.storeName}·${ad.terms.fairName}墟探店红包`

/** Returns a number that looks random, but is always the same for a seed. */
const lot = (seed: number) => Math.imul(seed + 1, 2_654_435_761) >>> 8

/** Divides a total into whole parts: equal ones, or with `bounds` random ones. */
export function shares(total: number, count: number, bounds?: [low: number, high: number], seed = 0) {
  let left = total
  return Array.from({ length: count }, (_, at) => {
    // Equal shares are rounded down: 1000 for three gives 333 each, and the last 1 is not handed
    // out.
    if (!bounds) return Math.floor(total / count)
    const others = count - at - 1
    // The limits leave the others a share they can accept. With 1000 for four and bounds 166 to
    // 500, a first share of 500 leaves 500. The second may then be at most 500 - 2 × 166 = 168, or
    // the last two could not both reach 166.
    const least = Math.max(bounds[0], left - others * bounds[1])
    const most = Math.min(bounds[1], left - others * bounds[0])
    // For the last share both limits equal what is left, so the parts add up to the total if the
    // bounds allow it.
    const share = least >= most ? most : least + (lot(seed + at) % (most - least + 1))
    left -= share
    return share
  })
}

/** Gives the winners their prizes. Returns the value of each winner's prize. */
function award(world: World, ad: AdLottery, winners: number[], at: number) {
  const { terms, storeId } = ad
  if (isAd(ad)) {
    const coupon = couponOf(world, terms.couponId)!
    return winners.map((id) => {
      const copy = takeCoupon(world, coupon, memberOf(world, id))
      // `takeCoupon` answers with a text instead of a copy when it gives no coupon. The 0 makes
      // `draw` drop this winner.
      return typeof copy === 'string' ? 0 : copy.value
    })
  }
  const isRandom = terms.allocationRule === 2
  const common = {
    storeId,
    activityId: ad.id,
    usageStartTime: terms.usageStartTime!.slice(0, 5),
    usageEndTime: terms.usageEndTime!.slice(0, 5),
  }
  const hours = terms.validitySeconds!
  if (terms.redPacketType === CASH) {
    const bounds: [number, number] = [cents(terms.cashAmountMinimum!), cents(terms.cashAmountMaximum!)]
    // Works in cents to keep the parts whole. Dividing by the actual winners spreads the amount
    // even if fewer people than planned have won. The activity's id as seed makes the split
    // repeatable.
    const parts = shares(cents(terms.cashAmount!), winners.length, isRandom ? bounds : undefined, ad.id)
    return winners.map((memberId, place) => {
      const grant = { ...common, memberId, title: '探店现金红包', amount: parts[place] / 100 }
      return grantPacket(world, { ...grant, redPacketType: CASH }, hours, at).amount
    })
  }
  const goods = goodsOf(world, terms.goodsId)!
  const prize = {
    ...common,
    title: goods.goodsName,
    productId: Number(terms.productId),
    amount: Number(terms.productPrice),
  }
  // Seven pieces for three winners give two each under the equal rule. The random rule starts from
  // one piece.
  const pieces = shares(
    terms.productQuantity!,
    winners.length,
    isRandom ? [1, terms.productQuantity!] : undefined,
    ad.id,
  )
  return winners.map((memberId, place) => {
    // Each piece becomes a packet of its own, so the winner's value is the price times the pieces,
    // again reckoned in cents.
    for (let piece = 0; piece < pieces[place]; piece++)
      grantPacket(world, { ...prize, memberId, redPacketType: GOODS }, hours, at)
    return (cents(prize.amount) * pieces[place]) / 100
  })
}

function draw(world: World, ad: AdLottery, at: number) {
  const joined = ad.joins.map(({ memberId }) => memberId)
  // Rule 2 mixes the participants in an order fixed by their ids and the activity's. Otherwise
  // those who joined first win. `joined` is a new array, so `ad.joins` keeps its order.
  if (ad.terms.lotteryRule === 2) joined.sort((a, b) => lot(a * ad.id) - lot(b * ad.id))
  const coupon = couponOf(world, ad.terms.couponId)
  // Coupons limit the winners by what is left: 100 published and 98 received make two winners.
  const winners = joined.slice(0, coupon ? coupon.publishNum - coupon.receivedNum : ad.terms.winnerCount)
  const amounts = award(world, ad, winners, at)
  // Even an empty list marks the activity as drawn, because the status tests whether `winners`
  // exists.
  ad.winners = winners
    .map((memberId, place) => ({ memberId, time: timeText(at), amount: amounts[place] }))
    .filter(({ amount }) => amount)
}

/** Adds a participant. When there are enough, the winners are drawn. */
export function addJoin(world: World, ad: AdLottery, memberId: number, at = Date.now()) {
  ad.joins.push({ memberId, time: timeText(at) })
  // The new participant counts: with three required, the third join draws at once. Callers must
  // stop when `winners` is set, as another call would draw again.
  if (ad.joins.length >= Number(ad.terms.lotteryRequiredPeople)) draw(world, ad, at)
}

export function join(world: World, ad: AdLottery, member: Member) {
  // Comes before the status check, so a participant gets this message even after the activity has
  // ended.
  if (hasJoined(ad, member)) refuse(255, '您已参与过该活动')
  if (detailStatus(ad) !== 2) refuse(255, statusOf(ad) === 1 ? '活动尚未开始' : '活动已结束')
  if (isAd(ad) && !member.followStoreIds.includes(ad.storeId)) refuse(255, '关注网店后才可以参加活动！')
  const today = timeText().slice(0, 10)
  // A time such as "2026-03-05 09:00:00" sorts after its bare date, so `>=` finds today's joins.
  // Ads and red packets count together.
  const joinedToday = world.adLotteries.filter(({ joins }) =>
    joins.some(({ memberId, time }) => memberId === member.memberId && time >= today),
  )
  if (joinedToday.filter(({ storeId }) => storeId === ad.storeId).length >= Number(world.settings.ad_store_daily_limit))
    refuse(255, '当日参加单个商户广告活动已达到上限！')
  if (joinedToday.length >= Number(world.settings.ad_daily_limit)) refuse(255, '当日参加的广告活动已达到上限！')
  addJoin(world, ad, member.memberId)
}

/** Starts or ends an activity now. */
export function moveAd(ad: AdLottery, starts: boolean) {
  const now = timeText()
  // Ending an activity that has not begun also moves its start to now, so the start never lies
  // after the end.
  if (starts || now < ad.terms.startTime) ad.terms.startTime = now
  // `statusOf` needs a time before the end for 2, so the activity is over at once.
  if (!starts) ad.terms.endTime = now
}
