/*
 * Handles refunds, disputes and reviews of matchmaking orders. Requests put a record at the front
 * of the order's refunds or disputes, and the judge functions later settle it, change orderStatus
 * and move money or package uses. A request therefore has to be filed before it is judged. Refunds
 * from both routes are paid through payRefund, and the functions change the Deal they receive in
 * place.
 */
import type { Complaint, NewReview, RefundPreview, RefundRecord } from '@/api/zozorazor/deals'
import { refuse, sameId, timeText, type Call } from '../../../core'
import type { World } from '../../../world'
import {
  amountItemsOf,
  canDispute,
  canRefund,
  canReview,
  COMMISSION,
  complete,
  DEPOSIT,
  ownDeal,
  payableOf,
  payOut,
  peerFor,
  refundedOf,
  STATES,
  tellAll,
} from './orders'
import { moveUse } from './packages'
import type { Deal } from './records'
import { money, notify, onceFor, ownId, payBack, share, sum } from './shared'

export const NOT_STARTED = '红娘未开始服务'

/** Returns the requested order. Only the member who placed it may ask about a refund. */
export function paidDeal(call: Call) {
  const deal = ownDeal(call)
  return deal.memberId === ownId(call) ? deal : refuse(255, '只有下单人可以申请退款')
}

/**
 * Changes nothing, so it serves both to show the amounts and to fix the amount in applyRefund. An
 * unpaid order counts as 0 paid, and a settled one has 0 left to refund.
 */
export function previewRefund(deal: Deal): RefundPreview {
  const paidAmt = deal.payTime ? payableOf(deal) : 0
  const refundableRemain = deal.settled ? 0 : sum([paidAmt, -refundedOf(deal)])
  const standing = { paidAmt, refundedAmt: refundedOf(deal), refundableRemain }
  if (!canRefund(deal)) return { ...standing, refundSceneDesc: '当前不可申请退款' }
  // Relies on the order of amountItemsOf: service fee first, deposit second, then the rest.
  const [fee, deposit, ...others] = amountItemsOf(deal)
  // The deposit is returned in full, so a shortfall lowers the fee part. With a fee of 600 and 570
  // left beyond DEPOSIT, feeBack is 570 and truncated becomes 1.
  const feeBack = Math.min(deal.serviceFee, sum([refundableRemain, -DEPOSIT]))
  return {
    ...standing,
    refundScene: 2,
    refundSceneDesc: NOT_STARTED,
    refundRatio: 1,
    targetOrderStatusDesc: STATES[1],
    items: [
      { ...deposit, refundable: 1, refundAmt: DEPOSIT, note: '全额退回' },
      { ...fee, refundable: 1, refundAmt: feeBack, truncated: Number(feeBack < deal.serviceFee) },
      ...others.map((item) => ({ ...item, refundable: 0, refundAmt: 0, note: '退回所用的 1 人次权益' })),
    ],
    applyAmt: sum([deal.serviceFee, DEPOSIT]),
    actualAmt: refundableRemain,
    commissionOffsetAmt: share(deal.serviceFee, COMMISSION),
  }
}

function fileRefund(world: World, deal: Deal, refundSceneDesc: string, actualAmt: number) {
  // Newest first: judgeRefund takes the first entry as the one to decide.
  deal.refunds.unshift({
    refundId: world.newId(),
    refundNo: `RF${world.newSn()}`,
    refundSceneDesc,
    actualAmt,
    createTime: timeText(),
    refundStatus: 1,
    refundStatusDesc: '审核中',
  })
  return deal.refunds[0]
}

function payRefund(world: World, deal: Deal, refund: RefundRecord) {
  Object.assign(refund, { refundStatus: 3, refundStatusDesc: '已退款', finishTime: timeText() })
  payBack(world, deal.paySn, deal.memberId, Number(refund.actualAmt), `红娘服务退款，订单${deal.orderNo}`)
  tellAll(world, deal, '退款已到账', `${money(refund.actualAmt)} 已原路退回下单人。`)
}

export const applyRefund = (call: Call) =>
  onceFor(call, call.data.requestId, () => {
    const deal = paidDeal(call)
    // Must come before the preview is used, since a preview of a non-refundable order has no
    // actualAmt and Number would give NaN.
    if (!canRefund(deal)) refuse(255, '订单当前状态不能申请退款')
    const refund = fileRefund(call.world, deal, NOT_STARTED, Number(previewRefund(deal).actualAmt))
    tellAll(call.world, deal, '退款申请已受理', `退款原因：${call.data.reason}`)
    return refund
  })

/**
 * Expects a refund on file. A failed one leaves orderStatus as it was; a passed one sets status 1,
 * gives one use back to the package and pays.
 */
export function judgeRefund(world: World, deal: Deal, passed: boolean, failReason: string) {
  const [refund] = deal.refunds
  if (!passed) {
    Object.assign(refund, { refundStatus: 4, refundStatusDesc: '退款失败', failReason })
    return tellAll(world, deal, '退款未成功', failReason)
  }
  deal.orderStatus = 1
  moveUse(world, deal.moId, 1, deal.orderNo)
  payRefund(world, deal, refund)
}

function fileDispute(world: World, deal: Deal, { disputeType, description, evidence }: Complaint, title: string) {
  if (!canDispute(deal)) refuse(255, '订单当前状态不能发起争议')
  const state = { disputeId: world.newId(), disputeStatusDesc: '处理中', createTime: timeText(), open: true }
  deal.disputes.unshift({ disputeType, description, evidence, ...state })
  // Orders before status 6 keep their status, so a meeting can still be confirmed during the
  // dispute.
  if (deal.orderStatus === 6) deal.orderStatus = 7
  tellAll(world, deal, title, '托管资金已冻结，客服将在 24 小时内联系核实。')
}

export function dispute(world: World, deal: Deal, sent: Complaint) {
  if (sent.description.length < 10 || sent.evidence.length > 6) refuse(255, '请填写至少 10 字的描述，凭证最多 6 张')
  fileDispute(world, deal, sent, '订单发生争议')
}

export function reportNoShow(world: World, deal: Deal, feedback: string) {
  // Above status 5 both sides have confirmed, which contradicts a no-show.
  if (deal.orderStatus > 5) refuse(255, '双方均已确认到场')
  fileDispute(world, deal, { disputeType: 1, description: `未到场反馈：${feedback}`, evidence: [] }, '收到未到场反馈')
}

/** Ends a dispute. `ratio` is the part of the service fee to refund; with 0 the order continues. */
export function judgeDispute(world: World, deal: Deal, ratio: number) {
  // Written as a negated range so that NaN is refused too.
  if (!(ratio >= 0 && ratio <= 1)) refuse(255, '退款比例需在 0~1 之间')
  const disputeStatusDesc = ratio ? `裁定退回 ${Math.round(ratio * 100)}%` : '已驳回'
  for (const one of deal.disputes) if (one.open) Object.assign(one, { open: false, disputeStatusDesc })
  tellAll(world, deal, '争议已处理', disputeStatusDesc)
  // Undoes the step to 7 made when the dispute was filed. It runs before the return below, so a
  // rejected dispute leaves the order at 6.
  if (deal.orderStatus === 7) deal.orderStatus = 6
  if (!ratio) return
  // The member gets a share of the discounted fee, while the matchmaker's part comes from the full
  // fee. For a fee of 600, a discount of 30 and ratio 0.5, back is 285 and rest is 300.
  const back = share(sum([deal.serviceFee, -deal.discount]), ratio)
  const rest = share(deal.serviceFee, 1 - ratio)
  const completes = deal.orderStatus === 6 && rest > 0
  // DEPOSIT is added to this refund only if the order does not go on to complete().
  payRefund(world, deal, fileRefund(world, deal, '争议裁定', completes ? back : sum([back, DEPOSIT])))
  if (completes) return complete(world, deal, rest)
  deal.orderStatus = 1
  // A partial refund before status 6 still pays the matchmaker the rest; a full refund returns the
  // package use instead.
  if (rest) payOut(world, deal, rest)
  else moveUse(world, deal.moId, 1, deal.orderNo)
}

export function review(world: World, deal: Deal, memberId: number, sent: NewReview) {
  // The target is worked out from the order, and the id that was sent merely has to agree with it.
  const target = sent.targetType === 1 ? deal.mmId : peerFor(deal, memberId)
  if (!sameId(sent.targetId, target)) refuse(255, '评价对象不正确')
  // One review per member and target type, so a member can rate both the matchmaker and the other
  // person.
  if (deal.reviews.some((one) => one.memberId === memberId && one.targetType === sent.targetType))
    refuse(255, '请勿重复评价')
  if (!canReview(deal, memberId)) refuse(255, '订单当前状态不能评价')
  if (!(sent.score >= 1 && sent.score <= 5)) refuse(255, '请选择评分')
  deal.reviews.push({ ...sent, reviewId: world.newId(), memberId })
  notify(
    world,
    [target],
    'order',
    '收到一条评价',
    [`${sent.score} 星`, ...sent.tags, sent.content].filter(Boolean).join('，'),
  )
}
