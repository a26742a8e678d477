/*
 * Serves the matchmaker's side: the pool of open demands, the overview figures, and quotes from
 * submission to audit. A demand is a match that both members agreed to and that has no order yet.
 * submitQuote stores a quote in world.lyQuotes as open and pays for it from the quota; judgeQuote
 * then decides it, and only a passed quote becomes a bargaining round through addRound. Pool,
 * context and overview are computed afresh from the world's lists on each call.
 */
import type { DemandPoolItem, Offer, Overview, QuoteContext } from '@/api/zozorazor/matchmaker'
import { refuse, timeText } from '../../../core'
import type { World } from '../../../world'
import { accountOf } from '../accounts'
import { ageOf, progressOf } from '../profile'
import { addRound, checkOffer } from './bargain'
import { currentDeals, dealOfItem, isInFlight, isOutOfRange, isRefunding, netOf, orderDetail, RANGE } from './orders'
import { heldBy, moveUse, packageOf, rightsInForce, statusOf, withUseLeft } from './packages'
import { distanceOf, educationOf, pairOf, scoreOf } from './picks'
import { missingOf, QUAL_STATES } from './qualification'
import type { Matchmaker, Pair, Quote } from './records'
import { isThisMonth, nameMaskOf, notify, otherOf, share, sum } from './shared'

export const servedBy = (world: World, mmId: number) => currentDeals(world).filter((deal) => deal.mmId === mmId)
/**
 * Quotes are appended as they are made, so the last one in the result is the newest.
 */
const quotesOf = (world: World, mmId: number, itemId: number) =>
  world.lyQuotes.filter((quote) => quote.mmId === mmId && quote.itemId === itemId)

/** Returns the average rating in tenths: 47 means 4.7. */
export function ratingOf(world: World, mmId: number) {
  const reviews = servedBy(world, mmId).flatMap((deal) => deal.reviews.filter(({ targetType }) => targetType === 1))
  // Scores 5, 4 and 5 sum to 14, and 140 / 3 rounds to 47. Without reviews the divisor becomes 1
  // and the rating 0.
  return Math.round((10 * sum(reviews.map(({ score }) => score))) / (reviews.length || 1))
}

function freeLeft(world: World, { mmId, quota }: Matchmaker) {
  // Counts the quotes made this month that were marked free, whatever their audit result, so a
  // refused quote does not give its place back.
  const used = world.lyQuotes.filter((one) => one.mmId === mmId && one.free && isThisMonth(timeText(one.madeAt)))
  return Math.max(0, quota - used.length)
}

function quotaOf(world: World, own: Matchmaker) {
  const bought = heldBy(world, own.mmId, 2).filter((one) => [2, 3].includes(statusOf(one)))
  // orderQuota counts the full size of the bought packages, while quoteRemain counts what is still
  // unused.
  return {
    orderQuota: own.quota + sum(bought.map((one) => packageOf(one).timesTotal)),
    quoteRemain: freeLeft(world, own) + sum(bought.map(({ rights }) => rights.timesRemain)),
  }
}

/**
 * The asker comes first, and callers destructure in that order. The pair needs an askerId, and
 * both members need accounts.
 */
const sidesOf = (world: World, pair: Pair) =>
  [accountOf(world, pair.askerId!)!, accountOf(world, otherOf(pair, pair.askerId!))!] as const
/**
 * A matchmaker who is one of the two members does not see that match as a demand.
 */
const demandsFor = (world: World, mmId: number) =>
  world.lyPairs.filter((pair) => pair.agreedAt && !pair.memberIds.includes(mmId) && !dealOfItem(world, pair.itemId))
const isTaken = (world: World, mmId: number, { itemId }: Pair) => quotesOf(world, mmId, itemId).length > 0

// prettier-ignore
const BUDGETS = [[300, 0], [400, 600], [0, 0], [500, 800], [300, 500]]

/** Rates how well the two people of a demand match. Demands with an approved quote of this matchmaker come last. */
const matchOf = (world: World, mmId: number, pair: Pair) =>
  scoreOf(world, ...sidesOf(world, pair)) -
  (quotesOf(world, mmId, pair.itemId).some(({ audit }) => audit === 'passed') ? 100 : 0)

export function poolOf(world: World, { mmId }: Matchmaker, sortBy: number): DemandPoolItem[] {
  // sortBy 2 puts the latest agreement first; other values rank by match score. Both sort from
  // high to low.
  return demandsFor(world, mmId)
    .map((pair) => ({ pair, rank: sortBy === 2 ? pair.agreedAt! : matchOf(world, mmId, pair) }))
    .sort((a, b) => b.rank - a.rank)
    .map(({ pair }) => {
      const [asker] = sidesOf(world, pair)
      const { nickname, profile, verified, regionName, memberId } = asker
      // The budget depends on the member id alone, so it stays the same between calls: member 7
      // has 7 % 5 = 2 and gets [0, 0].
      const [budgetMin, budgetMax] = BUDGETS[memberId % BUDGETS.length]
      return {
        itemId: pair.itemId,
        nickname,
        age: ageOf(profile),
        height: profile.height,
        occupation: profile.job,
        educationDesc: educationOf(asker),
        regionDesc: regionName,
        budgetMin,
        budgetMax,
        realnameFlag: verified,
        memberFlag: rightsInForce(world, memberId, 1).length > 0,
        distanceKm: distanceOf(asker, accountOf(world, mmId)!),
        completeness: progressOf(world, asker).completeness,
        acceptedByMe: isTaken(world, mmId, pair),
      }
    })
}

export function overviewOf(world: World, own: Matchmaker): Overview {
  const { mmId, qualStatus } = own
  const deals = servedBy(world, mmId)
  // Both bounds are included.
  const within = (least: number, most: number) =>
    deals.filter(({ orderStatus }) => orderStatus >= least && orderStatus <= most)
  // The month's income uses the fee recorded at settlement, whereas pending income estimates from
  // the service fee of orders at status 3 to 7.
  return {
    mmName: own.practice.realName,
    qualStatus,
    qualStatusDesc: QUAL_STATES[qualStatus],
    ...quotaOf(world, own),
    servingOrderCount: within(3, 6).length,
    waitMeetCount: within(3, 5).filter((deal) => !isRefunding(deal)).length,
    waitSettleCount: within(6, 7).length,
    avgScore: ratingOf(world, mmId),
    auditTodoCount: missingOf(own).length,
    monthIncome: sum(deals.map(({ settled }) => (settled && isThisMonth(settled.settleTime) ? netOf(settled.fee) : 0))),
    pendingIncome: sum(within(3, 7).map(({ serviceFee }) => netOf(serviceFee))),
    demandPoolCount: demandsFor(world, mmId).length,
    recentOrders: deals.filter(isInFlight).map((deal) => orderDetail(world, deal, mmId)),
  }
}

function demandOf(world: World, mmId: number, itemId: unknown) {
  const pair = pairOf(world, itemId)
  // A demand leaves the pool once it has an order, but a matchmaker who quoted on it can still
  // open it.
  const isOpen = pair && (demandsFor(world, mmId).includes(pair) || quotesOf(world, mmId, pair.itemId).length)
  return isOpen ? pair : refuse(255, '需求不存在或已成交')
}

export function quoteContext(world: World, own: Matchmaker, itemId: unknown): QuoteContext {
  const pair = demandOf(world, own.mmId, itemId)
  const [asker, other] = sidesOf(world, pair)
  const quote = quotesOf(world, own.mmId, pair.itemId).at(-1)
  const fees = servedBy(world, own.mmId).flatMap(({ settled, serviceFee }) => (settled ? [serviceFee] : []))
  // A quote has no roundId until its audit passes, so no round is found before that and
  // quoteStatus falls back to 0.
  const round = world.lyRounds.find(({ roundId }) => roundId === quote?.roundId)
  // Order matters: quoteStatus comes after the spread quote. The average of settled fees 500 and
  // 700 is 600, and it is left undefined when nothing has settled.
  return {
    ...RANGE,
    userName: nameMaskOf(world, asker.memberId),
    userAge: ageOf(asker.profile),
    matchScore: scoreOf(world, asker, other),
    candidateName: nameMaskOf(world, other.memberId),
    candidateAge: ageOf(other.profile),
    historyAvgAmt: fees.length ? share(sum(fees), 1 / fees.length) : undefined,
    quotaRemain: quotaOf(world, own).quoteRemain,
    ...(quote && { ...quote, quoted: true, quoteTime: timeText(quote.madeAt) }),
    quoteStatus: quote?.audit === 'refused' ? 3 : (round?.roundStatus ?? 0),
  }
}

export function submitQuote(world: World, own: Matchmaker, sent: Offer & { itemId: number }) {
  const { mmId } = own
  const pair = demandOf(world, mmId, sent.itemId)
  // All refusals about the offer itself come before the quota is touched, so a bad amount costs no
  // use.
  checkOffer(world, pair, mmId, sent.quoteAmt)
  if (isOutOfRange(sent.quoteAmt) && !sent.remark) refuse(255, '超出建议区间需填写说明')
  const before = quotesOf(world, mmId, pair.itemId)
  // Only the first quote on a demand uses quota, the monthly free ones before a package. A later
  // quote is stored with free false, so freeLeft does not count the demand twice.
  const free = !before.length && freeLeft(world, own) > 0
  if (!before.length && !free)
    moveUse(world, (withUseLeft(world, mmId, 2) ?? refuse(255, '本月接单额度已用完')).moId, -1)
  // Leaves at most one open quote per matchmaker and demand.
  for (const one of before) if (one.audit === 'open') one.audit = 'refused'
  world.lyQuotes.push({ ...sent, itemId: pair.itemId, mmId, free, madeAt: Date.now(), audit: 'open' })
}

export function judgeQuote(world: World, quote: Quote, passed: boolean, why: string) {
  const { itemId, mmId, quoteAmt, remark: reason } = quote
  // addRound can refuse, for example when the match was sold meanwhile. Because audit is set
  // afterwards, the quote then stays open.
  if (passed)
    quote.roundId = addRound(world, pairOf(world, itemId)!, { mmId, proposerRole: 2, quoteAmt, reason }).roundId
  quote.audit = passed ? 'passed' : 'refused'
  const [title, content] = passed ? ['报价已通过审核', '已推送给用户确认。'] : ['报价未通过审核', why]
  notify(world, [mmId], 'order', title, content, `/ly/mm/quote?itemId=${itemId}`)
}
