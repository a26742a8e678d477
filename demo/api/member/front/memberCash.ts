/*
 * Manages a member's withdrawal accounts, and the withdrawals made to them. Adding and updating an
 * account share the checks in `entered`. Withdrawals are reached only through the member's own,
 * then shaped by `withdrawalRow` for display or by `transferOf` for the transfer.
 */
import type * as calls from '@/api/member/front/memberCash'
import {
  accountsOf,
  applyWithdrawal,
  BANKS,
  checkPassword,
  ownAccount,
  transferOf,
  withdrawalRow,
} from '../../../areas/wallet/withdrawal'
import { paged, refuse, sameId, say, type Answers, type Call } from '../../../core'

/**
 * The list, the detail and the confirmation all start here, which keeps other members' withdrawals
 * out.
 */
function withdrawalsOf({ world, member }: Call) {
  const { memberId } = member()
  return world.withdrawals.filter((one) => one.memberId === memberId)
}

const ownWithdrawal = (call: Call) =>
  withdrawalsOf(call).find((one) => sameId(one.cashId, call.data.cashId)) ?? refuse(255, '提现记录不存在')

/**
 * Returns just the two fields a member may type in, so spreading or assigning the result can't
 * alter the owner or the account's kind. A name left out becomes empty, also on an update.
 */
function entered(call: Call) {
  const { accountId, accountNumber, accountName = '' } = call.data
  if (!accountNumber) refuse(255, '请填写提现账号')
  // On an update the account's own id is exempt, so it can be saved with its number unchanged. Two
  // accounts of one member can't share a number, even if their codes differ.
  if (accountsOf(call).some((one) => one.accountNumber === accountNumber && !sameId(one.accountId, accountId)))
    refuse(255, '该账号已添加')
  return { accountNumber, accountName }
}

export default {
  'GET v3/member/front/member/cash/list': (call) => {
    const { accountCode } = call.data
    // Without an `accountCode`, accounts of every kind are listed.
    const rows = accountsOf(call).filter((one) => !accountCode || one.accountCode === accountCode)
    return paged(
      call,
      rows.map((one) => ({ ...one, bankName: BANKS[one.accountCode] })),
    )
  },
  'POST v3/member/front/member/cash/add': (call) => {
    const { memberId } = call.member()
    const { accountCode } = call.data
    if (accountCode !== 'ALIPAY' && accountCode !== 'WXPAY') refuse(255, '不支持该类提现账号')
    // `entered` runs before the push, so a refused entry leaves the accounts unchanged.
    call.world.cashAccounts.push({ accountId: call.world.newId(), memberId, accountCode, ...entered(call) })
    return say('添加成功')
  },
  'POST v3/member/front/member/cash/update': (call) => {
    // `ownAccount` finds the account to change, and `entered` checks the new number against the
    // others before anything is assigned.
    Object.assign(ownAccount(call), entered(call))
    return say('修改成功')
  },
  'POST v3/member/front/member/cash/delete': (call) => {
    const { cashAccounts } = call.world
    // `ownAccount` has to return the very object held in this array: for a copy `indexOf` would
    // give -1, and `splice` would then remove the last account.
    cashAccounts.splice(cashAccounts.indexOf(ownAccount(call)), 1)
    return say('删除成功')
  },
  'GET v3/member/front/member/cash/log/verifyPwd': ({ member, data }) => checkPassword(member(), data.payPwd),
  'POST v3/member/front/member/cash/log/applyWithdraw': (call) =>
    say('提现申请已提交', transferOf(applyWithdrawal(call))),
  'GET v3/member/front/member/cash/log/list': (call) => {
    // State 4 (closed) is listed together with 3 (refused).
    const rows = withdrawalsOf(call).filter((one) => sameId(Math.min(one.state, 3), call.data.state))
    return paged(call, rows.map(withdrawalRow))
  },
  'GET v3/member/front/member/cash/log/detail': (call) => withdrawalRow(ownWithdrawal(call)),
  'POST v3/member/front/member/cash/log/confirmWithdraw': (call) => {
    const withdrawal = ownWithdrawal(call)
    // Only a withdrawal in state 2 can be confirmed, and only from the same `source` that its
    // `wxType` records.
    if (withdrawal.state !== 2 || withdrawal.wxType !== call.data.source) refuse(255, '该提现当前不能确认收款')
    return transferOf(withdrawal)
  },
} satisfies Answers<typeof calls>
