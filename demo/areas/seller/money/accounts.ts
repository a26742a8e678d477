/*
 * Handles a shop's settlement accounts in two ways. `submitAccounts` leaves a list on the ledger
 * for audit and does not touch the profile, while `saveAccount` edits the profile's own array in
 * place. Both protect the rule that settlement has one default account.
 */
import type { BillAccount } from '@/api/seller/seller/apply'
import type { AccountAudit } from '@/api/system/seller/bill'
import { refuse, sameId, say, type Call } from '../../../core'
import { profileOf } from '../settlement/profile'
import { ownLedger } from './bills'

const accountsOf = ({ world, seller }: Call) => profileOf(world, seller()).billAccountList

export function latestAudit(call: Call): AccountAudit {
  // Without an audit, the accounts of the profile are shown with state 0. `popState` is 1 unless
  // the audit has reached state 2.
  const { state = 0, accounts = accountsOf(call), refuseReason = '' } = ownLedger(call).audit ?? {}
  return { popState: Number(state !== 2), refuseReason, accountAuditVOS: accounts.map((one) => ({ ...one, state })) }
}

export function submitAccounts(call: Call) {
  const sent: BillAccount[] = call.data.list ?? []
  const ledger = ownLedger(call)
  if (ledger.audit?.state === 1) refuse(255, '结算账号正在审核中')
  if (sent.filter(({ isDefault }) => isDefault === 1).length !== 1) refuse(255, '必须要有一个结算账号')
  if (!sent.every((one) => one.bankAccountName && one.bankAccountNumber && one.bankBranch && one.districtCode))
    refuse(255, '结算账号信息不完整')
  ledger.audit = {
    state: 1,
    refuseReason: '',
    accounts: sent.map((one) => ({ ...one, accountId: one.accountId || call.world.newId() })),
  }
}

export const ownAccount = (call: Call) =>
  accountsOf(call).find(({ accountId }) => sameId(accountId, call.data.accountId)) ?? refuse(255, '结算账号不存在')

export function saveAccount(call: Call, account?: BillAccount) {
  const { areaCode, streetCode, accountType, isDefault, ...texts } = call.data
  const accounts = accountsOf(call)
  const code = (sent?: string) => (sent === '0' ? '' : sent)
  const saved: BillAccount = {
    ...texts,
    accountId: account?.accountId ?? call.world.newId(),
    accountType: Number(accountType),
    isDefault: Number(isDefault),
    districtCode: code(areaCode),
    streetCode: code(streetCode),
  }
  // Refuses before anything changes; the default moves by choosing another account, not by
  // clearing this one.
  if (account?.isDefault && !saved.isDefault) refuse(255, '必须要有一个结算账号')
  if (saved.isDefault) for (const other of accounts) other.isDefault = 0
  // Replaces the given account, or appends if there is none. `account` must be the object found by
  // `ownAccount`, because `indexOf` compares identity and -1 would hit the last entry.
  accounts.splice(account ? accounts.indexOf(account) : accounts.length, 1, saved)
  return say('保存成功')
}
