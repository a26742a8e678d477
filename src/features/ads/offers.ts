/*
 * Turns seckill and discount goods into one `Offer` shape, so that a card needs no knowledge of
 * the backend's fields. Each offer carries its texts, its countdown, the result of a tap and the
 * time of its next start or end. `boundedRefresh` reads those times on each tick and asks for a
 * reload once one has passed.
 */
import type { AdRow } from '@/api/promotion/front/adLottery'
import type { BargainGoods, TimedGoods } from '@/api/promotion/front/bargainGoods'
import type { OverviewGoods } from '@/api/promotion/front/seckillOverview'
import { serverNow } from '@/platform/serverTime'
import { parseTime } from '@/utils/countdown'
import type { Amount, Id } from '@/utils/types'
import { BEFORE_START, clockFace, countdownOf, LIST_DRAWN, NO_TIME, type ClockFace } from './rules'

const [UPCOMING, RUNNING, OVER] = [1, 2, 3]

export const BARS = { upcoming: '即将开始', running: '立即抢购', over: '已结束', soldOut: '已抢光' }

/** Seckill or discount goods, prepared for their card. */
export interface Offer {
  goods: TimedGoods
  formerPrice?: Amount | null
  priceLabel: string
  price: Amount
  limit: string
  stock: string
  bar?: keyof typeof BARS
  /**
   * Takes the current time on each call, so a card can tick without its offer being built again.
   */
  clock?: (now: number) => ClockFace
  /** Time of the next start or end. The list reloads once it has passed. */
  turn?: { key: string; at: number }
  /** What a tap does: an object is the query of the goods page to open, a string is a message to show. */
  tap?: Record<string, Id | undefined> | string
}

/**
 * The key contains the id, the phase and the time. A start, an end and a rescheduled time are
 * therefore counted as separate turns in `boundedRefresh`.
 */
function turnOf({ startTime, endTime }: Pick<TimedGoods, 'startTime' | 'endTime'>, id: Id, phase: number) {
  if (phase !== UPCOMING && phase !== RUNNING) return
  const at = parseTime(phase === UPCOMING ? startTime : endTime)
  return { key: `${id}:${phase}:${at}`, at }
}

/** Returns the time of an ad's next start or end. Status 3 (已参与) also counts as running. */
export const adTurn = (ad: AdRow): Pick<Offer, 'turn'> => ({
  turn: ad.frontStatus === LIST_DRAWN ? undefined : turnOf(ad, ad.id, Math.min(ad.frontStatus, RUNNING)),
})

/**
 * Goods that have not started open without their promotion. The promotion's fields are added to
 * the query only while it is running.
 */
function tapOf({ productId, goodsId, promotionId, promotionType, state }: TimedGoods, more?: { bargainGoodsId?: Id }) {
  if (Number(state) === OVER) return '秒杀活动已失效'
  return { productId, goodsId, ...more, ...(Number(state) === RUNNING && { promotionId, promotionType }) }
}

const barOf = (phase: number) => (({ 1: 'upcoming', 2: 'running', 3: 'over' }) as Record<number, Offer['bar']>)[phase]

export function seckillOffer(goods: OverviewGoods): Offer {
  const state = Number(goods.state)
  // Full progress counts only while the sale is running. A stock of 0, or a missing one, means
  // sold out in every phase.
  const soldOut = (state === RUNNING && goods.secKillProgress === '100%') || !goods.seckillStock || !goods.productStock
  const clock = countdownOf(goods)
  // With `frontStatus` 4 the countdown is frozen: the face is computed once, when the offer is
  // built, and then returned for any time.
  const stopped = goods.frontStatus === 4 && clock(serverNow())
  return {
    goods,
    formerPrice: goods.productPrice,
    priceLabel: '秒杀价',
    price: goods.seckillPrice,
    limit: `限购${goods.upperLimit ?? 0}件`,
    stock: `已抢${goods.buyQuantity ?? 0}件，剩余${goods.remainingStock ?? 0}件，总量${goods.seckillStock ?? 0}件`,
    bar: soldOut ? 'soldOut' : barOf(state),
    clock: stopped ? () => stopped : clock,
    turn: turnOf(goods, goods.productId ?? goods.goodsId, state),
    tap: tapOf(goods),
  }
}

/**
 * The bar and the countdown follow `status`, while the result of a tap follows `state`. If
 * `status` is 2 and `state` is 3, the bar says running but a tap shows the message that the sale
 * is over.
 */
export function bargainOffer(goods: BargainGoods, isSpecial: boolean): Offer {
  const status = Number(goods.status)
  const inStock = Number(goods.productStock) > 0
  // Both times must be valid, even though only one of them becomes the turn.
  const isTimed = parseTime(goods.startTime) > 0 && parseTime(goods.endTime) > 0 && Number(goods.state) !== OVER
  const turn = isTimed ? turnOf(goods, goods.id ?? goods.bargainGoodsId ?? goods.productId, status) : undefined
  const label = status === UPCOMING ? BEFORE_START : isSpecial ? '特价进行中' : '优惠进行中'
  // Without a turn the face is blank, label included.
  const clock = (now: number) => (turn ? clockFace(turn.at - now, label) : NO_TIME)
  // Goods without stock have neither a countdown nor a tap. Goods in stock that are upcoming or
  // over do not react to a tap either.
  return {
    goods,
    formerPrice: goods.marketPrice,
    priceLabel: isSpecial ? '特价' : '优惠价',
    price: goods.productPrice,
    limit: Number(goods.limitNum) > 0 ? `限购${goods.limitNum}件` : '',
    stock: `剩余${goods.productStock ?? 0}件`,
    bar: inStock ? barOf(status) : 'soldOut',
    clock: inStock && [UPCOMING, RUNNING].includes(status) ? clock : undefined,
    turn,
    tap: inStock && ![UPCOMING, OVER].includes(status) ? tapOf(goods, { bargainGoodsId: goods.id }) : undefined,
  }
}

const TRIES = 5
const PAUSE_MS = 2000

/** Returns a function to call every second. After a start or end, it calls `ask` up to 5 times, 2 seconds apart. */
export function boundedRefresh(ask: () => boolean) {
  const tries = new Map<string, number>()
  const triesOf = (key: string) => tries.get(key) ?? 0
  // Lets the first reload through without a pause.
  let last = -Infinity
  return (offers: Pick<Offer, 'turn'>[], now: number) => {
    // If `ask` agrees each time, a turn at 2000 ms on a one-second tick leads to reloads at 2, 4,
    // 6, 8 and 10 seconds. After that its key is ignored.
    const passed = offers.flatMap(({ turn }) => (turn && turn.at <= now && triesOf(turn.key) < TRIES ? turn.key : []))
    // `ask` comes last, so it is called only when a reload is due. If it returns false, neither
    // the tries nor the pause are touched and the next tick asks again.
    if (!passed.length || now - last < PAUSE_MS || !ask()) return
    // One reload serves the whole list, so it uses up a try of every turn that has passed.
    for (const key of passed) tries.set(key, triesOf(key) + 1)
    last = now
  }
}
