/*
 * Shows a member's balance and recharges, and starts or resumes the payment of a recharge. New and
 * resumed recharges both end in `payRecharge`; they differ only in where the recharge comes from.
 * The list and the detail share the same rows, which are built from the member's own recharges.
 */
import type * as calls from '@/api/member/front/balanceRecharge'
import { applyAfterSaleDeadlines } from '../../../areas/afterSale/steps'
import { newRecharge, payRecharge } from '../../../areas/wallet/recharge'
import { cents, paged, refuse, sameId, yuan, type Answers, type Call } from '../../../core'

/**
 * The resume, list and detail calls look recharges up through this filter, so another member's
 * recharge counts as not existing.
 */
function own({ world, member }: Call) {
  const { memberId } = member()
  return world.recharges.filter((one) => one.memberId === memberId)
}

/**
 * The spread comes first, so the formatted `payAmount` replaces the stored one. `type` and
 * `rechargeState` both repeat `payState`, where 2 reads as paid and any other value as pending.
 */
const rows = (call: Call) =>
  own(call).map((one) => ({
    ...one,
    memberName: call.member().memberName,
    payAmount: yuan(cents(one.payAmount)),
    type: one.payState,
    rechargeState: one.payState,
    payStateValue: one.payState === 2 ? '充值成功' : '待支付',
  }))

export default {
  'GET v3/member/front/balanceRecharge/getMemberBalance': ({ world, member }) => {
    applyAfterSaleDeadlines(world)
    const { memberId, balance, payPwd } = member()
    // Withdrawals in state 1 are added back to the total: an available balance of 100 with 30 in
    // such withdrawals gives a `rechargeSum` of 130.
    const frozen = world.withdrawals.filter((one) => one.memberId === memberId && one.state === 1)
    return {
      balanceAvailable: yuan(cents(balance)),
      rechargeSum: yuan(frozen.reduce((sum, one) => sum + cents(one.cashAmount), cents(balance))),
      isPayPassword: payPwd ? 1 : 0,
    }
  },
  'POST v3/member/front/balanceRecharge/recharge': (call) => payRecharge(call, newRecharge(call)),
  'POST v3/member/front/balanceRecharge/rechargeContinue': (call) =>
    payRecharge(
      call,
      own(call).find((one) => sameId(one.rechargeSn, call.data.rechargeSn)) ?? refuse(255, '充值单不存在'),
    ),
  'GET v3/member/front/balanceRecharge/list': (call) =>
    paged(
      call,
      rows(call).filter((one) => !call.data.payState || sameId(one.payState, call.data.payState)),
    ),
  'GET v3/member/front/balanceRecharge/detail': (call) => {
    // The `key` must be one of this member's tokens; a missing key becomes an empty string and is
    // looked up like any other.
    if (!call.member().tokens.includes(call.data.key ?? '')) refuse(255, '无权查看该充值单')
    return rows(call).find((one) => sameId(one.rechargeId, call.data.rechargeId)) ?? refuse(255, '充值单不存在')
  },
} satisfies Answers<typeof calls>
