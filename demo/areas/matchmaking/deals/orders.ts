/*
 * Keeps the rules of a deal: its amounts, its status, which actions are open, and how it is
 * closed, paid and settled. No timer runs here. Lookups through currentDeals first close or settle
 * the deals whose deadline has passed, so reading the orders can change them, move money and send
 * messages. The record builders at the end then combine a deal with its rounds, refunds, disputes
 * and meeting for one viewer.
 */
import type { AmountItem, Appointment, BargainRound, LyOrder } from '@/api/zozorazor/deals'
import type { LyOrderRow } from '@/api/zozorazor/records'
import { refuse, sameId, timeText, type Call } from '../../../core'
import type { World } from '../../../world'
import { BALANCE, changeBalance } from '../../wallet/balance'
import { moveUse } from './packages'
import type { Deal, Price, Round } from './records'
import { closePayment, money, nameMaskOf, notify, ownId, payBack, share, sum } from './shared'

export const DEPOSIT = 50
export const DISCOUNT = 30
export const COMMISSION = 0.1
export const RANGE = { suggestMin: 300, suggestMax: 800 }
/**
 * The index is the order status, from 0 (closed) to 8 (completed). The checks below compare these
 * numbers as ranges, so an entry can't be moved or inserted without changing them too.
 */
export const STATES = ['已关闭', '已退款', '待支付', '服务中', '待见面', '一方已到场', '已确认', '争议中', '已完成']
export const PLACE_TYPES = ['', '公共场所', '商户门店', '其他']

export const isOutOfRange = (fee: number) => fee < RANGE.suggestMin || fee > RANGE.suggestMax
/**
 * A fee of 400 with a discount of 30 gives 400 + 50 - 30 = 420.
 */
export const payableOf = ({ serviceFee, discount }: Price) => sum([serviceFee, DEPOSIT, -discount])
/**
 * What the matchmaker receives: a fee of 400 less the 10% commission leaves 360.
 */
export const netOf = (fee: number) => sum([fee, -share(fee, COMMISSION)])
/**
 * Counts refunds with status 3 and leaves out those still pending (1).
 */
export const refundedOf = ({ refunds }: Deal) =>
  sum(refunds.filter((one) => one.refundStatus === 3).map((one) => one.actualAmt))
export const isRefunding = ({ refunds }: Deal) => refunds.some(({ refundStatus }) => refundStatus === 1)
export const isHeld = ({ disputes }: Deal) => disputes.some(({ open }) => open)
/** Returns the status to show. An open dispute (7) hides the order's own status. */
export const shownStatus = (deal: Deal) => (isHeld(deal) ? 7 : deal.orderStatus)
/**
 * Covers a deal from awaiting payment (2) up to, but not including, completed (8). Closed and
 * refunded deals are out.
 */
export const isInFlight = ({ orderStatus }: Deal) => orderStatus >= 2 && orderStatus < 8
export const canRefund = (deal: Deal) => deal.orderStatus === 3 && !isRefunding(deal)
export const canDispute = (deal: Deal) => deal.orderStatus >= 4 && deal.orderStatus <= 6 && !isHeld(deal)
/**
 * At status 6 the number of reviews does not matter. At status 8 a member with one review may add
 * another, and a member with two may not.
 */
export const canReview = ({ orderStatus, reviews }: Deal, memberId: number) =>
  orderStatus === 6 || (orderStatus === 8 && reviews.filter((one) => one.memberId === memberId).length < 2)
/**
 * Any viewer other than the buyer gets the buyer, and that includes the matchmaker.
 */
export const peerFor = (deal: Deal, viewerId: number) => (viewerId === deal.memberId ? deal.peerId : deal.memberId)

/**
 * The amounts must add up to payableOf, so a new kind of charge has to be added in both places.
 * The discount is a negative item and is left out when it is 0.
 */
export const amountItemsOf = ({ serviceFee, discount }: Price): AmountItem[] => [
  { itemCode: 'SERVICE_FEE', itemName: '红娘服务费', calcFormula: '双方确认的报价，已含平台佣金', itemAmt: serviceFee },
  { itemCode: 'DEPOSIT', itemName: '诚意金', calcFormula: '服务完成后退回', itemAmt: DEPOSIT },
  ...(discount
    ? [{ itemCode: 'MEMBER', itemName: '会员减免', calcFormula: '使用 1 人次牵线权益', itemAmt: -discount }]
    : []),
]

/** Notifies both members and the matchmaker. Each message links to the receiver's own page. */
export function tellAll(world: World, { orderId, memberId, peerId, mmId }: Deal, title: string, content: string) {
  notify(world, [memberId, peerId], 'order', title, content, `/ly/order/confirm?orderId=${orderId}`)
  notify(world, [mmId], 'order', title, content, `/ly/mm/meet?orderId=${orderId}`)
}

/** Pays the matchmaker. `fee` is the part of the service fee that was not refunded, before the commission. */
export function payOut(world: World, deal: Deal, fee: number) {
  // Records the fee before commission, while the balance below grows by the net amount.
  // orderDetail works out the commission from this stored fee.
  deal.settled = { settleTime: timeText(), settleNo: `ST${world.newSn()}`, fee }
  changeBalance(world, deal.mmId, netOf(fee), {
    type: BALANCE.commission,
    description: `红娘服务费，订单${deal.orderNo}`,
  })
}

export function complete(world: World, deal: Deal, fee = deal.serviceFee) {
  // Leaving status 6 is what keeps currentDeals from settling the same deal again on the next
  // read.
  deal.orderStatus = 8
  payOut(world, deal, fee)
  payBack(world, deal.paySn, deal.memberId, DEPOSIT, `诚意金退回，订单${deal.orderNo}`)
  tellAll(world, deal, '订单已结算', `服务费已结算给红娘，诚意金 ${money(DEPOSIT)} 已退回。`)
}

/** Returns all orders, after closing or settling those whose deadline has passed. */
export function currentDeals(world: World) {
  for (const deal of world.lyOrders) {
    // An open dispute holds back the settlement even after the deadline. Once no dispute is open,
    // the next read settles the deal.
    if (deal.orderStatus === 6 && deal.disputeUntil! <= Date.now() && !isHeld(deal)) complete(world, deal)
    // A deal that was just completed has status 8 and is skipped here. What remains is unpaid and
    // overdue.
    if (deal.orderStatus !== 2 || deal.payUntil > Date.now()) continue
    deal.orderStatus = 0
    closePayment(world, deal.paySn)
    // Gives back the package use that createDeal spent. A deal without a discount has no `moId`,
    // and no package is changed.
    moveUse(world, deal.moId, 1, deal.orderNo)
    tellAll(world, deal, '订单已关闭', `订单 ${deal.orderNo} 超时未支付。`)
  }
  return world.lyOrders
}

export const dealsOf = (world: World, memberId: number) =>
  currentDeals(world).filter((deal) => deal.memberId === memberId || deal.peerId === memberId)
export const dealAmong = (deals: Deal[], orderId: unknown) =>
  deals.find((deal) => sameId(deal.orderId, orderId)) ?? refuse(255, '订单不存在或无权查看')
/**
 * Covers the two members but not the matchmaker. A deal of other people gets the same refusal as
 * an ID that does not exist.
 */
export const ownDeal = (call: Call) => dealAmong(dealsOf(call.world, ownId(call)), call.data.orderId)
/** Returns the order of a match. Closed and refunded ones do not count: the match can be ordered again. */
export const dealOfItem = (world: World, itemId: number) =>
  currentDeals(world).find((deal) => deal.itemId === itemId && deal.orderStatus >= 2)

/**
 * Searches the stored orders directly, so the lookup itself does not close an overdue deal. The
 * payment number must belong to a deal, because there is no fallback when none is found.
 */
export function dealPaid(world: World, paySn: string) {
  const deal = world.lyOrders.find((one) => one.paySn === paySn)!
  Object.assign(deal, { orderStatus: 3, payTime: timeText() })
  tellAll(world, deal, '服务费已托管', `订单 ${deal.orderNo} 已支付，可以安排见面了。`)
}

/**
 * Without a matchmaker it returns the rounds of all matchmakers for the match.
 */
export const roundsOf = (world: World, itemId: number, mmId?: number) =>
  world.lyRounds.filter((round) => round.itemId === itemId && (!mmId || round.mmId === mmId))

/**
 * Rounds are numbered per match and matchmaker, by their place in the stored list. The lookup
 * compares object identity, so pass the stored round and not a copy, or the number becomes 0. A
 * pending round can be answered only by the side that did not propose it: role 1 is the member,
 * the other role is the matchmaker.
 */
export const roundRecord = (world: World, round: Round, myRole: number): BargainRound => ({
  ...round,
  ...RANGE,
  myRole,
  roundNo: roundsOf(world, round.itemId, round.mmId).indexOf(round) + 1,
  proposerRoleDesc: round.proposerRole === 1 ? '用户' : `红娘 ${nameMaskOf(world, round.mmId!)}`,
  roundStatusDesc: ['', '待回应', '已接受', '未达成'][round.roundStatus],
  outOfRange: Number(isOutOfRange(round.quoteAmt)),
  canRespond: Number(round.roundStatus === 1 && round.proposerRole !== myRole),
  createTime: timeText(round.madeAt),
})

export function appointmentOf(world: World, deal: Deal, viewerId: number): Appointment | undefined {
  if (!deal.meeting) return
  const { arrangement, attended, appointId, rescheduleCnt } = deal.meeting
  const peerId = peerFor(deal, viewerId)
  // A member has arrived if their ID is a key of `attended`. The number of keys, 0 to 2, selects
  // the description and tells whether both came.
  const came = (memberId: number) => Number(memberId in attended)
  const count = Object.keys(attended).length
  // `confirmA` and `confirmB` stand for the buyer and the peer whoever is looking. The `self` and
  // `peer` fields change with the viewer.
  return {
    ...arrangement,
    appointId,
    rescheduleCnt,
    placeTypeDesc: PLACE_TYPES[arrangement.placeType],
    appointStatusDesc: ['待见面', '一方已到场', '双方已到场'][count],
    confirmA: came(deal.memberId),
    confirmB: came(deal.peerId),
    bothConfirmed: Number(count === 2),
    selfNameMask: nameMaskOf(world, viewerId),
    selfConfirmed: came(viewerId),
    selfConfirmTime: attended[viewerId],
    peerNameMask: nameMaskOf(world, peerId),
    peerConfirmed: came(peerId),
    peerConfirmTime: attended[peerId],
  }
}

export function orderRow(world: World, deal: Deal): LyOrderRow {
  const { orderId, orderNo, itemId, orderStatus, serviceFee } = deal
  return {
    orderId,
    orderNo,
    itemId,
    orderStatus,
    serviceFee,
    payableAmt: payableOf(deal),
    orderStatusDesc: isRefunding(deal) ? '退款审核中' : STATES[shownStatus(deal)],
    createTime: timeText(deal.madeAt),
    mmName: nameMaskOf(world, deal.mmId),
  }
}

export function orderDetail(world: World, deal: Deal, viewerId: number): LyOrder {
  const { mmId, payTime, settled, disputeUntil } = deal
  // Uses the settled fee if there is one, 0 for a refunded deal, and the agreed fee otherwise. If
  // 200 of a fee of 400 is settled, the detail shows 200 with a commission of 20, while the
  // payable and paid amounts still rest on 400.
  const serviceFee = settled?.fee ?? (deal.orderStatus === 1 ? 0 : deal.serviceFee)
  const peerId = peerFor(deal, viewerId)
  const pays = viewerId === deal.memberId
  // Any viewer who is not the matchmaker is taken for a member, so the caller must already know
  // that the viewer takes part in the deal.
  const isMember = viewerId !== mmId
  // The row is spread first so that the fee worked out above replaces the one in the row.
  return {
    ...orderRow(world, deal),
    serviceFee,
    mmId,
    peerId,
    payTime,
    payModeDesc: '预付托管',
    counterpartName: nameMaskOf(world, peerId),
    paidAmt: payTime ? payableOf(deal) : 0,
    refundAmt: refundedOf(deal),
    depositFee: DEPOSIT,
    commissionRate: COMMISSION,
    commissionAmt: share(serviceFee, COMMISSION),
    amountItems: amountItemsOf(deal),
    ...(settled && { settleTime: settled.settleTime, settleNo: settled.settleNo, settleMethodDesc: '结算至红娘余额' }),
    bargainRounds: roundsOf(world, deal.itemId, mmId).map((round) => roundRecord(world, round, isMember ? 1 : 2)),
    appointment: appointmentOf(world, deal, viewerId),
    disputeDeadline: disputeUntil ? timeText(disputeUntil) : undefined,
    canPay: Number(pays && deal.orderStatus === 2),
    canRefund: Number(pays && canRefund(deal)),
    canDispute: Number(isMember && canDispute(deal)),
    canReview: Number(isMember && canReview(deal, viewerId)),
  }
}
