/*
 * Checks the rules for ads and the offers built from them, using fixed times and plain objects.
 * Times are passed in as arguments, so most cases need no clock. The tables pair a backend state
 * with what the member sees, and the last test drives `boundedRefresh` second by second.
 */
import { expect, test, vi } from 'vitest'
import type { AdDetail, AdRow } from '@/api/promotion/front/adLottery'
import type { BargainGoods } from '@/api/promotion/front/bargainGoods'
import type { OverviewGoods } from '@/api/promotion/front/seckillOverview'
import { parseTime } from '@/utils/countdown'
import { bargainOffer, boundedRefresh, seckillOffer } from './offers'
import { countdownOf, hostOf, isMarkup, lagsBehind, offersRule, packetState, secondsToWatch, storeTags } from './rules'

const period = { startTime: '2026-03-10 08:00:00', endTime: '2026-03-12 08:00:00' }

// From 5 March 02:56:56 to the start are 5 days, 5:03:04, and the days are shown as 125 hours. The
// start and end moments themselves already belong to the next phase, so status 1 is outdated
// exactly at the start.
test.each([
  ['2026-03-05 02:56:56', 1, '125 03 04 后开始', false],
  ['2026-03-10 08:00:00', 1, '48 00 00 后结束', true],
  ['2026-03-10 08:00:00', 2, '48 00 00 后结束', false],
  ['2026-03-12 08:00:00', 6, '', true],
])('at %s, an ad in status %i shows the countdown "%s" and is outdated: %s', (time, frontStatus, face, lags) => {
  // The values are joined in the order hours, minutes, seconds, label. A blank face leaves only
  // spaces, which `trim` removes.
  expect(
    Object.values(countdownOf(period)(parseTime(time)))
      .join(' ')
      .trim(),
  ).toBe(face)
  expect(lagsBehind({ ...period, frontStatus } as AdRow, parseTime(time))).toBe(lags)
})

// Lengths are rounded down: 12.9 gives 12. A length of 0.4 becomes 0 and so counts as unknown,
// which leaves the required 20.
test('a video shorter than the required seconds must be watched to its end; an unknown length (0) is ignored', () => {
  expect([12.9, 60, 0, 0.4].map((length) => secondsToWatch(20, length))).toEqual([12, 20, 20, 20])
})

test.each([
  [{ frontStatus: 1 }, { line: '未开始' }],
  [{ frontStatus: 2, isJoin: 0 }, { button: '参与抽奖' }],
  [{ frontStatus: 2, isJoin: 1 }, { line: '待开奖' }],
  [{ frontStatus: 7, isJoin: 1 }, { line: '未达成参与人数' }],
  [{ frontStatus: 8, isJoin: 0 }, { line: '已开奖' }],
  [{ frontStatus: 8, isJoin: 1 }, { line: '未中奖' }],
  [{ frontStatus: 8, isJoin: 1, isWin: 1 }, { button: '查看奖品' }],
])('a red packet in the state %o shows %o', (ad, offered) => expect(packetState(ad as AdDetail)).toEqual(offered))

test('a fair’s shops, its rule and a scanned code are read in all their formats', () => {
  // Only the first row survives. In the second, `storeId` 0 is not replaced by `id`, because `??`
  // skips only null and undefined. The others have a blank name or a negative id.
  const rows = [
    { id: 7, name: '茶铺' },
    { storeId: 0, id: 8, name: '甲' },
    { vid: 9, name: ' ' },
    { storeId: -1, name: '乙' },
  ]
  for (const data of [rows, { list: rows }, { records: rows }])
    expect(storeTags(data)).toEqual([{ storeId: 7, storeName: '茶铺' }])
  // `visible` decides when it is present, even if there is content.
  expect([{}, { content: '文' }, { content: '文', visible: false }].map(offersRule)).toEqual([false, true, false])
  // A tag needs a letter right after "<", so a comparison in plain text is not markup.
  expect(['1 < 2 > 0', '<p>文</p>'].map(isMarkup)).toEqual([false, true])
  // The scene is encoded twice: "5%252Cqel%252C1" becomes "5%2Cqel%2C1", then "5,qel,1", whose
  // second value is "qel". The other parameters are dropped.
  expect(hostOf({ scene: '5%252Cqel%252C1', platform: 'x' })).toEqual({ app: 'qel' })
  // This scene has no second value. `toEqual` ignores the `app` key that is left undefined.
  expect(hostOf({ scene: '%E0' })).toEqual({})
})

const goods = { ...period, productId: 1, goodsId: 2, promotionId: 3, promotionType: 106, productStock: 5 }
const plain = { productId: 1, goodsId: 2 }
const promoted = { ...plain, promotionId: 3, promotionType: 106 }

test.each([
  [{ state: 1 }, 'upcoming', plain],
  [{ state: 1, productStock: 0 }, 'soldOut', plain],
  [{ state: 2, secKillProgress: '100%' }, 'soldOut', promoted],
  [{ state: 3 }, 'over', '秒杀活动已失效'],
])('seckill goods with %o show "%s", and a tap gives %o', (more, bar, tap) => {
  const offer = seckillOffer({ ...goods, seckillStock: 9, ...more } as OverviewGoods)
  expect([offer.bar, offer.tap]).toEqual([bar, tap])
})

// In the third case `state` 3 removes the turn, so the clock exists but its label is empty. In the
// last two there is no clock at all.
test.each([
  [{ status: 1, state: 1 }, 'upcoming', undefined, '后开始'],
  [{ status: 2, state: 2 }, 'running', { ...promoted, bargainGoodsId: 4 }, '特价进行中'],
  [{ status: 2, state: 3 }, 'running', '秒杀活动已失效', ''],
  [{ status: 2, state: 2, productStock: 0 }, 'soldOut', undefined, undefined],
  [{ status: 3, state: 2 }, 'over', undefined, undefined],
])('discount goods with %o show "%s", and a tap gives %o', (more, bar, tap, label) => {
  const offer = bargainOffer({ ...goods, id: 4, ...more } as BargainGoods, true)
  expect([offer.bar, offer.tap, offer.clock?.(0).label]).toEqual([bar, tap, label])
})

test('when an offer starts or ends, its list reloads five times, 2 seconds apart; skipped reloads don’t count', () => {
  const asked: number[] = []
  let second = 0
  // Reloads are refused up to second 3. `push` returns the new length, which is truthy, so later
  // calls are recorded and accepted.
  const tick = boundedRefresh(vi.fn(() => second > 3 && !!asked.push(second)))
  // Both turns pass at second 2 and share each reload, which is why there are five reloads and not
  // ten.
  const turns = ['a', 'b'].map((key) => ({ turn: { key, at: 2000 } }))
  for (; second < 30; second++) tick(turns, second * 1000)
  expect(asked).toEqual([4, 6, 8, 10, 12])
})
