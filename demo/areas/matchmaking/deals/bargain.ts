/*
 * Runs the price negotiation for a match between its two members (role 1) and a matchmaker (role
 * 2). placeIn settles who is asking, checkOpen and checkOffer decide whether bargaining is still
 * allowed, and addRound stores the offer in world.lyRounds and tells the other side. respond then
 * closes an open round as accepted (2) or ended (3). Accepting also changes the price of an order
 * that already exists for the match.
 */
import { refuse, sameId, type Call } from '../../../core'
import type { World } from '../../../world'
import { dealOfItem, roundRecord, roundsOf } from './orders'
import { pairOf } from './picks'
import type { Pair, Round } from './records'
import { closePayment, money, notify, ownId } from './shared'

const MAX_ROUNDS = 3

/** Finds a match (匹配项) by its own id or by its order's id, and the role of the member in it. */
function placeIn(call: Call, bizId: unknown) {
  const { world } = call
  const memberId = ownId(call)
  // An order id is translated to its match id; any other value is tried as a match id directly.
  const pair = pairOf(world, world.lyOrders.find(({ orderId }) => sameId(orderId, bizId))?.itemId ?? bizId)
  // A member of the pair gets no mmId. A matchmaker gets in only after a round with them exists.
  if (pair?.memberIds.includes(memberId)) return { pair, role: 1 as const, mmId: undefined }
  if (pair && roundsOf(world, pair.itemId, memberId).length) return { pair, role: 2 as const, mmId: memberId }
  refuse(255, '议价记录不存在或无权查看')
}

export function roundsFor(call: Call) {
  const { pair, role, mmId } = placeIn(call, call.data.orderId)
  return roundsOf(call.world, pair.itemId, mmId).map((round) => roundRecord(call.world, round, role))
}

function checkOpen(world: World, { itemId, agreedAt }: Pair, mmId?: number) {
  const deal = dealOfItem(world, itemId)
  if (!agreedAt) refuse(255, '双方均同意后才能议价')
  // An order at status 2 or below with the same matchmaker does not block bargaining, so its price
  // can still change.
  if (deal && (deal.orderStatus > 2 || deal.mmId !== mmId)) refuse(255, '该匹配项已成交，不能再议价')
}

export function checkOffer(world: World, pair: Pair, mmId: number | undefined, amount: number) {
  checkOpen(world, pair, mmId)
  // 50 and 5000 are both allowed; NaN fails the test.
  if (!(amount >= 50 && amount <= 5000)) refuse(255, '报价需在 50~5000 元之间')
  const made = roundsOf(world, pair.itemId, mmId).length
  if (made >= MAX_ROUNDS) refuse(255, '议价最多 3 轮')
  // While no matchmaker is involved, members can use two rounds and the third stays reserved.
  // Offers of 500 and 520 pass, and a following 540 is refused.
  if (!mmId && made === MAX_ROUNDS - 1) refuse(255, '最后一轮由红娘报价，请耐心等待')
}

function tellSide(world: World, pair: Pair, { mmId }: Round, role: number, title: string, content: string) {
  // An offer that has no matchmaker yet has nobody on side 2 to notify.
  const to = role === 1 ? pair.memberIds : mmId ? [mmId] : []
  notify(world, to, 'order', title, content, `/ly/bargain/index?bizId=${pair.itemId}`)
}

/** Adds an offer to the price negotiation, and ends the open offer. */
export function addRound(
  world: World,
  pair: Pair,
  offer: Pick<Round, 'mmId' | 'proposerRole' | 'quoteAmt' | 'reason'>,
) {
  // Checked again here because a quote is added only after its audit, when the match may have
  // changed.
  checkOffer(world, pair, offer.mmId, offer.quoteAmt)
  const before = roundsOf(world, pair.itemId)
  for (const one of before) {
    // Offers made before any quote go to the first matchmaker who quotes.
    one.mmId ??= offer.mmId
    // Has to follow the assignment above, so that open offers just given to this matchmaker are
    // ended as well.
    if (one.roundStatus === 1 && one.mmId === offer.mmId) one.roundStatus = 3
  }
  const round: Round = {
    ...offer,
    roundId: world.newId(),
    itemId: pair.itemId,
    roundStatus: 1,
    version: before.length + 1,
    madeAt: Date.now(),
  }
  world.lyRounds.push(round)
  const title = offer.proposerRole === 1 ? '用户发来议价' : '收到红娘报价'
  // 3 minus the role gives the opposite side: 1 becomes 2, and 2 becomes 1.
  tellSide(world, pair, round, 3 - offer.proposerRole, title, `服务费 ${money(offer.quoteAmt)}，请及时回应。`)
  return round
}

export function counterOffer(call: Call) {
  const { world, data } = call
  const { pair, role, mmId } = placeIn(call, data.orderId)
  if (Number(data.proposerRole) !== role) refuse(255, '不能以对方的身份报价')
  // A matchmaker bargains as themselves. For a member the existing order decides, then the latest
  // round; before any quote the result stays undefined.
  const partner = mmId ?? dealOfItem(world, pair.itemId)?.mmId ?? roundsOf(world, pair.itemId).at(-1)?.mmId
  addRound(world, pair, { mmId: partner, proposerRole: role, quoteAmt: Number(data.quoteAmt), reason: data.reason })
}

export function respond(call: Call) {
  const { world, data } = call
  const round = world.lyRounds.find(({ roundId }) => sameId(roundId, data.roundId)) ?? refuse(255, '报价不存在')
  const { pair, role, mmId } = placeIn(call, round.itemId)
  // Nobody answers their own side's offer, and a matchmaker cannot answer a round of another one.
  if (role === round.proposerRole || (mmId && mmId !== round.mmId)) refuse(255, '无权回应该报价')
  const status = Number(data.accept) === 1 ? 2 : 3
  // Repeating the same answer returns the record without a second notification or a new payment
  // number.
  if (round.roundStatus === status) return roundRecord(world, round, role)
  if (round.roundStatus !== 1) refuse(255, '该轮报价已结束')
  checkOpen(world, pair, round.mmId)
  round.roundStatus = status
  const unpaid = dealOfItem(world, pair.itemId)
  // checkOpen has ensured that this order is still at status 2 or below. Its old payment is closed
  // and gets a new number, so the new fee is not tied to a payment started at the old one.
  if (unpaid && status === 2) {
    closePayment(world, unpaid.paySn)
    Object.assign(unpaid, { serviceFee: round.quoteAmt, paySn: world.newSn() })
  }
  const title = status === 2 ? '报价已被接受' : '报价被拒绝'
  tellSide(world, pair, round, round.proposerRole, title, `对方已回应 ${money(round.quoteAmt)} 的报价。`)
  return roundRecord(world, round, role)
}
