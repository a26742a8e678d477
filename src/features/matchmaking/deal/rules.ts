/*
 * Turns orders, bargaining rounds, refund previews and quotes into what is shown for them: tones,
 * possible actions, rate texts, links and summary lines. It consists of lookup tables and
 * functions that keep no state and leave their input unchanged.
 */
import type { BargainRound, LyOrder, QuoteSnapshot, RefundPreview } from '@/api/zozorazor/deals'
import type { Tone } from '@/components/controls/types'
import type { Id } from '@/utils/types'
import { dotted } from '../shared/texts'

/**
 * A status without an entry gives `undefined` in these four tables, so the caller must cope with a
 * missing tone.
 */
export const ORDER_TONES: Record<number, Tone> = { 2: 'orange', 3: 'orange', 4: 'green', 5: 'green', 6: 'green' }
export const ROUND_TONES: Record<number, Tone> = { 2: 'green', 3: 'red' }
export const SCENE_TONES: Record<number, Tone> = { 2: 'green', 4: 'green', 3: 'orange', 5: 'orange', 6: 'orange' }
export const REFUND_TONES: Record<number, Tone> = { 3: 'green', 4: 'red' }

const ACTIONS = [
  { flag: 'canDispute', text: '发起争议', path: '/ly/dispute/index' },
  { flag: 'canRefund', text: '申请退款', path: '/ly/order/refund' },
  { flag: 'canReview', text: '评价结算', path: '/ly/settle/index' },
] as const

/**
 * A flag must be the number 1. A missing flag or another value leaves the action out.
 */
export const actionsOf = (order: LyOrder) => ACTIONS.filter(({ flag }) => order[flag] === 1)

/** Converts a rate to percent: up to 1 it is a fraction, else a percentage. Rounds off floating-point errors. */
const percentOf = (rate: number) => Number((rate <= 1 ? rate * 100 : Number(rate)).toFixed(6))
/**
 * Keeps one decimal, so 0.05 gives "5.0%". A missing or zero rate gives "0%".
 */
export const detailRateText = (rate?: number) => (rate ? `${percentOf(rate).toFixed(1)}%` : '0%')
/**
 * Drops the decimal for whole percentages: 0.05 gives "5%" and 0.055 gives "5.5%". The rounding in
 * `percentOf` matters here, because 0.07 * 100 is slightly more than 7 and would otherwise not
 * count as whole.
 */
export const settledRateText = (rate?: number) =>
  rate ? `${percentOf(rate).toFixed(Number.isInteger(percentOf(rate)) ? 0 : 1)}%` : '-'
export const refundRateText = (rate: number) => `${percentOf(rate).toFixed(0)}%`

/**
 * Scene 0 is accepted, since only null and undefined are ruled out. `Number` also handles an
 * amount sent as text, so "0.00" does not qualify.
 */
export const canApply = ({ refundScene, actualAmt }: RefundPreview) => refundScene != null && Number(actualAmt) > 0

/**
 * "Last" means last in the list, so the rounds must be in order. `pop` works on the filtered copy,
 * not on the caller's array.
 */
export const lastAccepted = (rounds: BargainRound[] = []) => rounds.filter(({ roundStatus }) => roundStatus === 2).pop()

/**
 * A round without a version is sent as version 0.
 */
export const orderingOf = (itemId: number, mmId: Id, { roundId, version }: BargainRound) =>
  `/ly/order/create?itemId=${itemId}&mmId=${mmId}&quoteId=${roundId}&quoteVersion=${version ?? 0}` as const

/**
 * A distance of 0 is still shown, because only null and undefined leave it out. If no part
 * remains, the fallback text appears.
 */
export const counterpartLine = ({ age, regionName, distanceKm }: NonNullable<QuoteSnapshot['counterpart']>) =>
  dotted(age && `${age} 岁`, regionName, distanceKm != null && `约 ${distanceKm}km`) || '资料核验中'

/** Returns a score out of 5. The backend may send it in tenths, such as 47 for 4.7. */
const scoreOf = (score: number) => (score > 5 ? score / 10 : score)

/**
 * A score of 47 and one of 4.7 both give "评分 4.7".
 */
export const matchmakerLine = ({ storeName, serviceYears, avgScore }: NonNullable<QuoteSnapshot['matchmaker']>) =>
  dotted(storeName, serviceYears && `从业 ${serviceYears} 年`, avgScore != null && `评分 ${scoreOf(avgScore)}`) ||
  '平台核验中'
