import type { Recharge } from '@/api/member/front/balanceRecharge'

export const PRESETS = [50, 100, 200, 500, 1000]
const MAX = 5000
const FULLEST = 999_999

/** Corrects a typed amount when its field loses the focus, and says why. `total` is the member's balance. */
export function checkAmount(typed: string, total: number): { amount: string; message?: string } {
  const value = parseFloat(typed)
  if (Number.isNaN(value)) return { amount: '' }
  if (value > MAX) return { amount: String(MAX), message: `一次最多充值${MAX}元` }
  if (total + value > FULLEST) return { amount: typed, message: '当前账号余额已达最大值' }
  // Cut the text after two decimals. A calculation would turn 1.15 into 1.14, because 1.15 × 100 is less than 115.
  const cut = Number(value.toFixed(6).slice(0, -4))
  return cut > 0 ? { amount: String(cut) } : { amount: '', message: '充值金额不能为负数或者为零' }
}

export const isRecharged = ({ rechargeState }: Recharge) => Number(rechargeState) === 2

export function rechargeFacts(recharge: Recharge): Record<string, string> {
  const { payStateValue, rechargeName, createTime, rechargeSn, tradeSn } = recharge
  if (!isRecharged(recharge)) return { 交易状态: payStateValue, 交易时间: createTime }
  return {
    交易状态: payStateValue,
    交易方式: rechargeName,
    交易时间: createTime,
    交易单号: rechargeSn,
    交易流水号: tradeSn,
  }
}
