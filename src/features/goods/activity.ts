import type { Product } from '@/api/goods/front/goods'
import type { LadderDetail } from '@/api/promotion/front/ladder'
import type { PreSellDetail } from '@/api/promotion/front/preSell'
import type { SeckillDetail } from '@/api/promotion/front/seckill'
import type { SpellDetail } from '@/api/promotion/front/spell'
import type { UsualDetail } from '@/api/promotion/front/usual'
import { serverNow } from '@/platform/serverTime'
import { parseTime } from '@/utils/countdown'
import type { Amount } from '@/utils/types'
import { same } from './product'
import type { Activities, ActivityKind, GoodsState } from './state'

/** Values of `promotionType`, in this order: 拼团, 预售, 秒杀, 阶梯团, 普通活动, 排队免单. */
export const promotion = { PIN: 102, PRESALE: 103, SECKILL: 104, LADDER: 105, USUAL: 106, CASH_BACK: 602 }

export const ANNOUNCED = 1
export const RUNNING = 2
export const OVER = 3

const SECOND = 1000

/** Adds the time at which the activity begins or ends. If it has passed, sets it a second ahead, to reload then. */
const withTurn = (info: SeckillDetail, now: number) => ({
  ...info,
  turnsAt: now + Math.max(1, secondsLeft(info, now)) * SECOND,
})

/** For each activity: the field of `GoodsState` for its record, and the function that reads the response. */
const records = {
  seckill: ['secKillInfo', (data: SeckillDetail, now: number) => withTurn(data, now)],
  usual: ['secKillInfo', (data: UsualDetail, now: number) => withTurn({ ...data, seckillPrice: data.usualPrice }, now)],
  preSell: ['preSellInfo', (data: PreSellDetail, now: number) => ({ ...data, pre_run: runOf(data, now) })],
  ladder: ['ladderInfo', (data: LadderDetail, now: number) => ({ ...data, ladder_run: runOf(data, now) })],
  spell: ['pinInfo', (data: SpellDetail) => data],
} satisfies Record<ActivityKind, [keyof Activities, (data: never, now: number) => object]>

export type ActivityRecord = SeckillDetail | UsualDetail | PreSellDetail | LadderDetail | SpellDetail
export type Found = { kind: ActivityKind; data: ActivityRecord | null }[]

type Window = { startTime?: string; endTime?: string }

function runOf({ startTime, endTime }: Window, now: number) {
  if (now < parseTime(startTime)) return ANNOUNCED
  return now > parseTime(endTime) ? OVER : RUNNING
}

const isWithin = (record: Window | null, now: number) =>
  !!record && parseTime(record.startTime) < now && now < parseTime(record.endTime)

/** Returns the activities to load for a product. `entryType` is the `promotionType` in the link to the page. */
export function activitiesOf({ promotionId, promotionType }: Product, entryType?: Amount): ActivityKind[] {
  const type = Number(promotionType)
  const kinds: ActivityKind[] = []
  if (promotionId && type === promotion.SECKILL) kinds.push('seckill')
  else if (type === promotion.PRESALE) kinds.push('preSell')
  else if (Number(entryType) === promotion.USUAL) kinds.push('usual')
  if (promotionId && type === promotion.PIN) kinds.push('spell')
  if (promotionId && type === promotion.LADDER) kinds.push('ladder')
  return kinds
}

/**
 * Stores the loaded activities of the current product. If one could not be loaded, its former record stays, unless
 * that belongs to another product. Activities that were not requested are cleared.
 */
export function takeActivities(
  state: GoodsState,
  asked: ActivityKind[],
  found: Found,
  otherProduct: boolean,
  now = serverNow(),
) {
  const kept = otherProduct ? [] : asked.map((kind) => records[kind][0])
  const next: Activities = { secKillInfo: null, preSellInfo: null, ladderInfo: null, pinInfo: null }
  for (const field of kept) Object.assign(next, { [field]: state[field] })
  for (const { kind, data } of found) {
    const [field, read] = records[kind]
    if (data && (!data.productId || same(data.productId, state.productId)))
      Object.assign(next, { [field]: read(data as never, now) })
  }
  Object.assign(state, next)
}

/** Whether the record is an ordinary activity price (普通活动). It is stored and shown like a seckill. */
export const isUsual = (info: SeckillDetail | null) => info?.usualPrice != null

export const hasActivity = ({ secKillInfo, preSellInfo, ladderInfo, pinInfo }: GoodsState) =>
  !!(secKillInfo || preSellInfo || ladderInfo || pinInfo)

/** Whether the product's own activity sets the price now. If so, its limits apply and the order names it. */
export function isActivityPriceOn(state: GoodsState, now = serverNow()): boolean {
  switch (state.promotionType) {
    case promotion.SECKILL:
      return state.secKillInfo?.state === RUNNING
    case promotion.PRESALE:
      return isWithin(state.preSellInfo, now)
    case promotion.LADDER:
      return isWithin(state.ladderInfo, now)
    case promotion.PIN:
      return isWithin(state.pinInfo, now)
    default:
      return false
  }
}

export type Sale = 'seckill' | 'presale' | 'ladder' | 'pin' | null

/** Returns the running activity. Its buttons replace the ordinary ones. */
export function saleOf({ secKillInfo, preSellInfo, ladderInfo, pinInfo }: GoodsState): Sale {
  if (secKillInfo?.state === RUNNING) return 'seckill'
  if (preSellInfo?.pre_run === RUNNING) return 'presale'
  if (ladderInfo?.ladder_run === RUNNING) return 'ladder'
  return Number(pinInfo?.state) === 1 ? 'pin' : null
}

/** Whether the band of an activity shows the current price. */
export const isPriceInBand = (state: GoodsState) => !!saleOf(state) || state.secKillInfo?.state === ANNOUNCED

export const isDeposit = ({ preSellInfo }: GoodsState) => Number(preSellInfo?.type) === 1

/** Returns the price for the member who opens a pin group (团长). */
export function leaderPrice({ pinInfo }: GoodsState): Amount {
  const { leaderIsPromotion, leaderPrice: own, spellPrice } = pinInfo ?? {}
  return Number(leaderIsPromotion) === 1 && Number(own) > 0 ? own! : (spellPrice ?? 0)
}

/** Returns the unit price for the order check: the activity's price while it is running, else the product's own. */
export function changePrice(state: GoodsState): Amount {
  const { secKillInfo, preSellInfo, ladderInfo, pinInfo, product } = state
  const own = product?.productPrice ?? 0
  switch (saleOf(state)) {
    case 'seckill':
      return secKillInfo!.seckillPrice
    case 'presale':
      return (isDeposit(state) ? preSellInfo!.firstMoney : preSellInfo!.presellPrice) ?? own
    case 'ladder':
      return ladderInfo!.advanceDeposit
    case 'pin':
      return pinInfo!.spellPrice ?? own
    default:
      // The order check gets an ordinary activity's price even while the activity is not running.
      return isUsual(secKillInfo) ? secKillInfo!.seckillPrice : own
  }
}

/** Returns the price below which the estimated price (预估到手价) is shown. Ignores presale and ladder prices. */
export function goodLowPrice({ secKillInfo, pinInfo, product }: GoodsState): Amount {
  if (pinInfo) return Number(pinInfo.leaderPrice) || (pinInfo.spellPrice ?? 0)
  if (secKillInfo && (secKillInfo.state === RUNNING || isUsual(secKillInfo))) return secKillInfo.seckillPrice
  return product?.productPrice ?? 0
}

export const hasEstimate = (state: GoodsState) =>
  state.finalPrice !== null && Number(state.finalPrice) >= 0 && Number(state.finalPrice) < Number(goodLowPrice(state))

/** Whether the heading shows its tags while the goods are in an activity. */
export function showActiveYuGu({ finalPrice, showEntrance, promotionType, preSellInfo }: GoodsState) {
  if (finalPrice === null && !showEntrance) return false
  if (promotionType === promotion.LADDER) return false
  return promotionType !== promotion.PRESALE || Number(preSellInfo?.type) === 2
}

/** Returns the seconds until a seckill or an ordinary activity price begins or ends. */
export function secondsLeft(info: SeckillDetail, now = serverNow()): number {
  if (!isUsual(info)) return Number(info.distanceEndTime) || 0
  const moment = parseTime(info.state === ANNOUNCED ? info.startTime : info.endTime)
  return Math.max(0, Math.floor((moment - now) / 1000)) || 0
}

/** Returns how many buyers have joined, in percent of those needed for the last price step (阶梯团). */
export function ladderProcess({ joinedNum, ruleList }: LadderDetail): number {
  const needed = ruleList?.at(-1)?.joinGroupNum ?? 0
  return joinedNum < needed ? (joinedNum / needed) * 100 : 100
}
