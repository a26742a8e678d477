/*
 * Takes the terms of an ad or red packet from the seller's form to a live activity. `termsOf`
 * checks the form and returns clean terms, `fileAudit` queues them as a waiting audit, and
 * `decide` records the verdict. Approval is the step that touches `adLotteries`, so sellers' edits
 * have no effect before it.
 */
import type { AdBody } from '@/api/promotion/seller/adLottery'
import { cents, DAY, refuse, sameId, timeText } from '../../core'
import type { World } from '../../world'
import { isRunning } from '../coupon/coupons'
import type { Coupon } from '../coupon/records'
import { fairsOn } from '../fair/fairs'
import { goodsOf } from '../goods/find'
import { CASH } from '../wallet/packets'
import { couponOf, statusOf } from './lottery'
import type { AdAudit, Terms } from './records'

/** Returns a fair's market days (墟日) in a month, from today on. */
export const marketDays = (world: World, fairId: unknown, month: string) =>
  Array.from({ length: 31 }, (_, at) => timeText(Date.parse(`${month}-01T12:00:00`) + at * DAY).slice(0, 10))
    .filter((day) => day.startsWith(month) && day >= timeText().slice(0, 10))
    .filter((day) => fairsOn(world, day).some(({ id }) => sameId(id, fairId)))

/**
 * The coupon must still be valid when the ad ends, because the draw can happen at any time until
 * then.
 */
export const canBePrize = (coupon: Coupon, storeId: number, adEndTime: string) =>
  coupon.storeId === storeId &&
  !!coupon.isGiven &&
  !coupon.isDeleted &&
  isRunning(coupon) &&
  coupon.receivedNum < coupon.publishNum &&
  coupon.effectiveEnd >= adEndTime

const isCount = (value: unknown) => Number.isInteger(value) && Number(value) > 0

function packetTerms(world: World, storeId: number, sent: AdBody, before?: Terms): Terms {
  const days = (sent.timeStr ?? '').split(/[,~]/)
  // An edit that keeps its dates and fair skips the market-day check. `marketDays` leaves out past
  // days, so it would refuse a packet whose first day has gone by.
  const isKept = before?.timeStr === sent.timeStr && sameId(before?.fairId, sent.fairId)
  if (!isKept && !days.every((day) => marketDays(world, sent.fairId, day.slice(0, 7)).includes(day)))
    refuse(255, '活动时间不是该镇墟的墟日')
  if (!isCount(sent.winnerCount)) refuse(255, '中奖人数必须为正整数')
  if (sent.redPacketType === CASH) {
    // Every winner needs at least one cent: 0.05 yuan is enough for five winners but not for six.
    // The negated form also refuses a missing number, as comparing with it gives false.
    if (!(cents(sent.cashAmount!) >= sent.cashPacketCount!)) refuse(255, '单个红包金额不得低于0.01元')
  } else {
    const goods = goodsOf(world, sent.goodsId)
    if (goods?.storeId !== storeId || !goods.products.some(({ productId }) => sameId(productId, sent.productId)))
      refuse(255, '商品不存在')
  }
  // The dates "2026-03-01,2026-03-06" run from 00:00:00 on the first to 23:59:59 on the sixth.
  const { startTime, endTime } = isKept
    ? before!
    : { startTime: `${days[0]} 00:00:00`, endTime: `${days.at(-1)} 23:59:59` }
  return { ...sent, startTime, endTime }
}

/** Checks and returns the terms that a form has sent. */
export function termsOf(world: World, storeId: number, body: AdBody, before?: Terms): Terms {
  const sent = { ...body }
  // Removes the ids from the copy, so the form cannot set them and the caller's body stays as it
  // was.
  for (const key of ['id', 'psn', 'auditId', 'storeId'] as const) delete sent[key]
  if (!isCount(sent.lotteryRequiredPeople)) refuse(255, '开奖人数必须为正整数')
  if (!sent.couponId) return packetTerms(world, storeId, sent, before)
  const { startTime = '', endTime = '' } = sent
  // Times are compared as text, which works because they have a fixed width with the largest unit
  // first. Missing times become equal empty strings and are refused.
  if (endTime <= startTime || endTime <= timeText()) refuse(255, '结束时间必须晚于开始时间和当前时间')
  const coupon = couponOf(world, sent.couponId)
  if (!coupon || !canBePrize(coupon, storeId, endTime)) refuse(255, '该墟券不能作为本活动的奖品')
  return { ...sent, startTime, endTime, sortOrder: Number(sent.sortOrder) || 0 }
}

/**
 * Puts the new audit first, so a search from the start finds the newest. Without `adLotteryId`,
 * the audit asks for a new activity.
 */
export function fileAudit(world: World, storeId: number, terms: Terms, adLotteryId?: number) {
  world.adAudits.unshift({
    id: world.newId(),
    psn: world.newSn(),
    storeId,
    adLotteryId,
    auditStatus: 1,
    createTime: timeText(),
    terms,
  })
}

/** Applies the platform's audit result. Approval creates the activity, or changes one that has not started. */
export function decide(world: World, audit: AdAudit, verdict: Pick<AdAudit, 'auditStatus' | 'remarks' | 'opinion'>) {
  if (verdict.auditStatus === 2) {
    const changed = world.adLotteries.find(({ id }) => id === audit.adLotteryId)
    // Refuses before anything is changed, so the audit keeps waiting.
    if (audit.adLotteryId && (!changed || statusOf(changed) !== 1)) refuse(255, '活动已开始或已失效，不能再修改')
    // The copy keeps the audit's terms as submitted when `moveAd` later changes the activity's
    // times.
    if (changed) changed.terms = { ...audit.terms }
    else {
      // Links the audit to its new activity.
      audit.adLotteryId = world.newId()
      world.adLotteries.unshift({
        id: audit.adLotteryId,
        storeId: audit.storeId,
        createTime: timeText(),
        terms: { ...audit.terms },
        joins: [],
      })
    }
  }
  Object.assign(audit, verdict, { auditTime: timeText() })
}
