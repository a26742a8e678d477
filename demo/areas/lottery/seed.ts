/*
 * Builds the lotteries, the coupons they give away and a history of results. `PRIZE_COUPONS` holds
 * the ids that connect a prize with its coupon, and `prizeCoupon` finds the coupon again by them.
 * `makeDrawRecords` reads `world.draws`, so the lotteries have to be created first. Dates count
 * from the current time, so that one lottery is still to come and another is already over whenever
 * the data is built.
 */
import { HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import type { Coupon } from '../coupon/records'
import type { Draw, DrawRecord, Prize } from './records'

const inDays = (days: number) => timeText(Date.now() + days * 24 * HOUR)

export const PRIZE_COUPONS = { small: 6101, large: 6102, discount: 6103 }
/**
 * The `!` relies on the prize coupons being in `world.coupons`; for an unknown id, callers would
 * fail when they read its fields.
 */
export const prizeCoupon = (world: World, id: number) => world.coupons.find(({ couponId }) => couponId === id)!

/** Creates coupons that members can only win, not collect. */
export const makePrizeCoupons = (): Coupon[] =>
  (
    [
      [PRIZE_COUPONS.small, '3元好运券', 1, 3, 20],
      [PRIZE_COUPONS.large, '10元好运券', 1, 10, 68],
      [PRIZE_COUPONS.discount, '8.5折好运券', 2, 8.5, 50],
    ] as const
  ).map(([couponId, couponName, couponType, publishValue, limitQuota]) => ({
    ...{ couponId, couponName, couponType, publishValue, limitQuota },
    ...{ storeId: 0, randomMax: 0, publishNum: 100_000, receivedNum: 0, limitReceive: 0 },
    effectiveStart: inDays(-10),
    effectiveEnd: inDays(30),
    useType: 1,
    goodsIds: [],
    cateIds: [],
    description: '签到或抽奖所得，每笔订单限用一张。',
    isAppointed: true,
  }))

const PRIZES: Prize[] = [
  { prizeId: 1, prizeName: '10积分', points: 10 },
  { prizeId: 2, prizeName: '3元墟券', couponId: PRIZE_COUPONS.small },
  { prizeId: 3, prizeName: '50积分', points: 50 },
  { prizeId: 4, prizeName: '8.5折墟券', couponId: PRIZE_COUPONS.discount },
  { prizeId: 5, prizeName: '200积分', points: 200 },
  { prizeId: 6, prizeName: '10元墟券', couponId: PRIZE_COUPONS.large },
]

export function makeDraws(): Draw[] {
  // A row names only what differs from the usual values. Its position gives the `drawId`, so
  // inserting a row changes the ids of those after it.
  const rows: (Pick<Draw, 'name' | 'drawType'> & Partial<Draw>)[] = [
    { name: '幸运抽奖', drawType: 1 },
    { name: '幸运大转盘', drawType: 2, integralUse: 50 },
    { name: '刮刮卡', drawType: 3 },
    { name: '摇一摇', drawType: 4, integralUse: 10 },
    { name: '翻翻看', drawType: 5 },
    { name: '每日免费转', drawType: 2, integralUse: 0, ruleNum: 1 },
    { name: '元宵翻好礼', drawType: 5, startTime: inDays(6) },
    { name: '秋收刮刮乐', drawType: 3, startTime: inDays(-60), endTime: inDays(-30) },
    { name: '新客两重礼', drawType: 1, prizes: PRIZES.slice(0, 2), ruleType: 2, ruleNum: 3 },
    { name: '一分钱转好运', drawType: 2, integralUse: 0, price: 0.01 },
  ]
  // These values are spread before the row, so the row wins. The daily free wheel sets `ruleNum`
  // to 1 and keeps `ruleType` 1, which allows one draw per day.
  const usual = { startTime: inDays(-20), endTime: inDays(25), ruleNum: 5, ruleType: 1, integralUse: 20, price: 0 }
  return rows.map((row, at) => ({ drawId: at + 1, ...usual, prizes: PRIZES, ...row }))
}

const NEIGHBOURS = ['王桂芳', '李长根', '山里阿妹', '赵小满', '周老汉', '吴春梅', '种茶的老何', '孙有田']

/** Creates results for the first five draws: wins of other members, and results of the demonstration member. */
export const makeDrawRecords = (world: World): DrawRecord[] =>
  world.draws.slice(0, 5).flatMap(({ drawId, prizes }) =>
    Array.from({ length: 20 }, (_, at) => {
      // There are eight names, so entries 0 to 7 belong to other members. From 8 to 19 the name is
      // undefined, and the entry goes to `OWNER`.
      const neighbour = NEIGHBOURS[at]
      // Neighbours go through the six prizes, shifted by the lottery: entry 0 of lottery 1 wins
      // the second prize. The demonstration member wins nothing at 9, 12, 15 and 18, the third
      // prize at 8 and 16, and the first prize otherwise.
      const won = neighbour ? prizes[(at + drawId) % 6] : at % 3 ? prizes[at % 4 ? 0 : 2] : undefined
      // The times go back steadily, which keeps the newest first. Neighbours won within the last
      // 20 hours, while the demonstration member's entries begin 9 + 8 * 17.3 = 147.4 hours ago,
      // so they take nothing from today's draws.
      return {
        recordId: world.newId(),
        drawId,
        memberId: neighbour ? 0 : OWNER,
        memberName: neighbour ?? '陈秋月',
        prize: won,
        paySn: '',
        recordTime: timeText(Date.now() - (neighbour ? 1 + at * 2.7 : 9 + at * 17.3) * HOUR),
      }
    }),
  )
