/*
 * Judges payout accounts: the stage of their audit, the error message to show, and the body to
 * send for a single account. The single account's check and body both depend on whether its type
 * is BANK; other types are not checked here and send only their Alipay name and account.
 */
import type { AccountAudit, SingleAccount } from '@/api/system/seller/bill'
import type { Account } from '@/features/seller/shared/profile/business'
import { firstMessage, isBlank } from '@/utils/checks'

export const [BANK, ALIPAY] = [1, 2]

/** Returns the active step of the payout accounts' audit, and whether it has locked the form or was refused. */
export function auditStage({ accountAuditVOS }: Pick<AccountAudit, 'accountAuditVOS'>) {
  const entries = accountAuditVOS ?? []
  // The first entry's state stands for all accounts. An empty list has no state and ends up at
  // step 0, unlocked.
  const state = entries[0]?.state
  const isComplete = entries.every(
    (one) => one.bankAccountName && one.bankAccountNumber && one.bankBranch && one.districtCode,
  )
  // State 2 counts as passed only if each entry has all four bank fields; otherwise the form stays
  // open at step 0.
  const passed = state === 2 && isComplete
  const refused = state === 3
  // State 1 gives step 1 and locks. Passed and refused both give step 2, but a refusal leaves the
  // form editable.
  return { step: state === 1 ? 1 : passed || refused ? 2 : 0, locked: state === 1 || passed, refused }
}

/**
 * A branch of '无' is treated as not chosen.
 */
const entryMessage = (account: Account) =>
  firstMessage(
    !account.bankAccountName && '请输入银行开户名',
    !account.bankAccountNumber && '请输入银行账号',
    (!account.bankBranch || account.bankBranch === '无') && '请选择开户银行',
    !account.districtCode && '请选择开户银行地址',
  )

/** Returns the error message of the last account that has one. */
export const accountsMessage = (accounts: Account[]) => firstMessage(...accounts.map(entryMessage).reverse())

export const singleMessage = (form: SingleAccount) =>
  form.accountType === BANK &&
  firstMessage(
    isBlank(form.bankAccountName) && '请填写开户用户名',
    isBlank(form.bankAccountNumber) && '请输入开户账号',
    isBlank(form.bankBranch) && '请输入开户支行',
    !form.addressAll && '请选择所在地区',
  )

export function singleBody(form: SingleAccount): SingleAccount {
  const { accountType, isDefault, alipayName = '', alipayAccount = '' } = form
  // Sends only the fields of the chosen type, so values left over from the other type stay out.
  if (accountType !== BANK) return { accountType, isDefault, alipayName, alipayAccount }
  const { bankAccountName, bankAccountNumber, bankBranch, provinceCode, cityCode, addressAll } = form
  // A missing area or street code is sent as 0.
  const place = { provinceCode, cityCode, areaCode: form.areaCode || 0, streetCode: form.streetCode || 0, addressAll }
  return { accountType, isDefault, bankAccountName, bankAccountNumber, bankBranch, ...place }
}
