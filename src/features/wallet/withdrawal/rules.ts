import type { Application, CashAccount, CashLog } from '@/api/member/front/memberCash'
import { firstMessage } from '@/utils/checks'
import { toCents, toYuan, twoDecimals } from '@/utils/money'
import type { Amount } from '@/utils/types'

export const ALIPAY = 'ALIPAY'
export const WECHAT = 'WXPAY'
/** Value of `wxType` for WeChat withdrawals requested in this app. Others are confirmed in the mini program. */
export const IN_APP = 'APP'

const MIN_FEE_CENTS = 10

export function filterAmount(typed: string) {
  const [whole, decimals] = typed.replace(/[^\d.]/g, '').split('.')
  if (decimals === undefined) return whole
  return whole ? `${whole}.${decimals.slice(0, 2)}` : '0.'
}

/** Estimates the fee and the amount that arrives. The backend decides the fee. `rate` is in percent. */
export function feePreview(amount: string, rate: Amount) {
  const cents = toCents(amount)
  const millionths = Math.round(Number(rate) * 10_000)
  const fee = millionths > 0 ? Math.max(MIN_FEE_CENTS, Math.round((cents * millionths) / 1_000_000)) : 0
  return { fee: toYuan(fee), arrival: toYuan(Math.max(0, cents - fee)) }
}

/** Returns what is wrong with a withdrawal, if anything, and its amount, lowered to the maximum. */
export function checkWithdrawal(
  amount: string,
  limits: { hasAccount: boolean; least: Amount; most: Amount; available?: Amount },
) {
  const cents = toCents(amount)
  const message = firstMessage(
    !limits.hasAccount && '请选择提现账号',
    !cents && '请输入提现金额',
    cents < toCents(limits.least) && `最低提现金额${Number(limits.least)}元`,
  )
  // If the balance could not be loaded, leave the check to the backend.
  const most = Math.min(Number(limits.available ?? Infinity), Number(limits.most) || Infinity)
  if (message || cents <= toCents(most)) return { message, amount }
  return { message: `最多提现金额${most}元`, amount: twoDecimals(most) }
}

export const application = (account: CashAccount, cashAmount: string, payPwd: string): Application => ({
  cashAmount,
  payPwd,
  accountCode: account.accountCode,
  accountId: account.accountId || undefined,
  accountName: account.accountName || undefined,
  accountNumber: account.accountNumber || undefined,
  wxType: account.accountCode === WECHAT ? IN_APP : undefined,
})

export const hasFailed = ({ state }: CashLog) => [3, 4].includes(Number(state))
export const isReceived = ({ receiveState }: CashLog) => Number(receiveState) === 1
