/*
 * Tests the division of prizes, the draw, the refusals of `join` and the seeded records. Tests
 * that need data make their own world, so joins and changed settings do not carry over.
 */
import { expect, test } from 'vitest'
import { cents } from '../../core'
import { makeWorld } from '../../market'
import { memberOf } from '../account/find'
import { usablePackets } from '../wallet/packets'
import { detailStatus, hasJoined, join, lotteryOf, recordStatus, shares } from './lottery'
import { ONE_SHORT, OPEN_AD, REGULAR, VISITOR_IDS } from './seed'

/**
 * Returns the refusal's message, or undefined if `run` succeeds.
 */
function refusalOf(run: () => void) {
  try {
    run()
  } catch (refusal) {
    return (refusal as { msg: string }).msg
  }
}

test('random shares stay within their bounds and add up to the total', () => {
  for (let seed = 0; seed < 50; seed++) {
    // The bounds can be met: four shares hold between 664 and 2000.
    const parts = shares(1000, 4, [166, 500], seed)
    expect(parts.reduce((sum, part) => sum + part)).toBe(1000)
    expect(parts.filter((part) => part < 166 || part > 500)).toEqual([])
  }
})

test('the last participant triggers the draw, and the winners’ packets are worth the whole amount', () => {
  const world = makeWorld()
  const ad = lotteryOf(world, ONE_SHORT)
  join(world, ad, memberOf(world, REGULAR.memberId))
  expect(detailStatus(ad)).toBe(8)
  // The packets are read from the visitors' wallets, which proves that the prizes were really
  // granted, not just listed in `winners`.
  const won = VISITOR_IDS.flatMap((id) => usablePackets(world, id)).filter(({ activityId }) => activityId === ad.id)
  expect(won.map(({ storeId }) => storeId)).toEqual([ad.storeId, ad.storeId])
  expect(cents(won[0].amount) + cents(won[1].amount)).toBe(2000)
})

test('joining is refused without following the shop, a second time, and above the daily limits', () => {
  const world = makeWorld()
  const stranger = memberOf(world, VISITOR_IDS[7])
  const joins = (id: number) => refusalOf(() => join(world, lotteryOf(world, id), stranger))
  // Low limits let two joins reach both of them. The order of the ids below matters: the second
  // and fifth succeed, and the refusals after them depend on those joins.
  Object.assign(world.settings, { ad_store_daily_limit: '1', ad_daily_limit: '2' })
  expect([OPEN_AD, ONE_SHORT, ONE_SHORT, 6816, 6801, 6802].map(joins)).toEqual([
    '关注网店后才可以参加活动！',
    undefined,
    '您已参与过该活动',
    '当日参加单个商户广告活动已达到上限！',
    undefined,
    '当日参加的广告活动已达到上限！',
  ])
})

test('the seeded regular visitor has a record in every status', () => {
  const world = makeWorld()
  const member = memberOf(world, REGULAR.memberId)
  const statuses = world.adLotteries.filter((ad) => hasJoined(ad, member)).map((ad) => recordStatus(ad, member))
  // The exact list means one record for each status, so an extra seeded join would fail here too.
  expect(statuses.sort()).toEqual([2, 3, 4, 5, 6])
})
