import type { Application, CashAccount, CashLog } from '@/api/member/front/memberCash'
import { firstMessage } from '@/utils/checks'
import { toCents, toYuan } from '@/utils/money'
import type { Amount } from '@/utils/types'

export const ALIPAY = 'ALIPAY'
export const WECHAT = 'WXPAY'
/** The scene of a WeChat application that this app makes, and can confirm. */
export const IN_APP = 'APP'

const LEAST_FEE_CENTS = 10

export function filterAmount(typed: string) {
  const [whole, decimals] = typed.replace(/[^\d.]/g, '').split('.')
  if (decimals === undefined) return whole
  return whole ? `${whole}.${decimals.slice(0, 2)}` : '0.'
}

/** For display only: the backend fixes the fee. `rate` is in percent. */
export function feePreview(amount: string, rate: Amount) {
  const cents = toCents(amount)
  const millionths = Math.round(Number(rate) * 10_000)
  const fee = millionths > 0 ? Math.max(LEAST_FEE_CENTS, Math.round((cents * millionths) / 1_000_000)) : 0
  return { fee: toYuan(fee), arrival: toYuan(Math.max(0, cents - fee)) }
}

/** What stands in the way of asking for the password, and the amount that the field then holds. */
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
  // The backend knows a balance that could not be read.
  const most = Math.min(Number(limits.available ?? Infinity), Number(limits.most) || Infinity)
  if (message || cents <= toCents(most)) return { message, amount }
  return { message: `最多提现金额${most}元`, amount: toYuan(toCents(most)) }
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
