/*
 * Holds the rules for showing a seller's money flows and for calculating a withdrawal. Flow
 * records are turned into signed amounts, icons, rows of facts and filter fields. For a
 * withdrawal, `offersWithdrawal` decides whether it is available, `settledAmount` corrects the
 * typed text, and `feeLines` builds on that text to work out fee and payout in whole cents.
 */
import type { FlowFilter, VendorWithdrawFlow, WithdrawDetail } from '@/api/seller/seller/withdrawal'
import type { FilterField } from '@/components/lists/filters'
import { toCents, toYuan, twoDecimals } from '@/utils/money'
import { factsOf } from '../facts'

export const [SETTLEMENT, RECHARGE, WITHDRAWAL] = [1, 2, 3]
const MILLION_IN_CENTS = 100_000_000

export const signedAmount = (flow: VendorWithdrawFlow) =>
  (flow.operateType === 1 ? '+' : '-') + twoDecimals(flow.businessAmount)

/**
 * The time that counts depends on the kind of flow, since each kind reads a different field of the
 * record.
 */
export function flowTime(flow: VendorWithdrawFlow) {
  if (flow.businessType === SETTLEMENT) return flow.businessTime
  return flow.businessType === 4 ? flow.createTime : flow.updateTime
}

const STATE_LOOKS = [
  { states: [1, 4, 5, 6, 7, 9], icon: 'clock', tone: 'orange' },
  { states: [2, 8], icon: 'checked', tone: 'green' },
  { states: [3], icon: 'clear', tone: 'red' },
]
/**
 * Returns `undefined` for a state that no entry lists, so callers must cope without an icon.
 */
export const stateLook = (flow: VendorWithdrawFlow) =>
  STATE_LOOKS.find(({ states }) => states.includes(flow.withdrawState))

export function flowFacts(flow: VendorWithdrawFlow) {
  const isWithdrawal = flow.businessType === WITHDRAWAL
  return factsOf(
    ['结算单号 :', flow.billSn, flow.businessType === SETTLEMENT],
    ['交易类型 :', flow.businessTypeValue],
    ['提现方式 :', flow.flowTypeValue, isWithdrawal],
    ['手续费(元) :', flow.serviceFee, isWithdrawal],
    ['到账金额（元） :', flow.arriveAmount, isWithdrawal],
    ['交易时间 :', flowTime(flow)],
    ['可提现余额(元) :', flow.canWithdrawAmount],
    ['账户总余额(元) :', flow.vendorAllAmount],
  )
}

/**
 * The first chip has an empty value, which stands for no restriction.
 */
const chips = (values: Record<string, string>) =>
  Object.entries({ 全部: '', ...values }).map(([label, value]) => ({ label, value }))

export const FLOW_FILTER: FilterField<FlowFilter>[] = [
  { label: '订单号', key: 'orderSn' },
  { label: '提现单号', key: 'withdrawSn' },
  { label: '交易时间', period: ['businessTimeBegin', 'businessTimeEnd'] },
  { label: '审核时间', period: ['auditTimeBegin', 'auditTimeEnd'] },
  { label: '收入/支出', key: 'operateType', options: chips({ 收入: '1', 支出: '0' }) },
  { label: '交易类型', key: 'businessType', options: chips({ 订单结算: '1', 余额充值: '2', 余额提现: '3' }) },
  { label: '提现方式', key: 'flowType', options: chips({ 银行卡: '1', 支付宝: '2', 微信: '3' }) },
  { label: '状态', key: 'withdrawState', options: chips({ 待审核: '1', 审核通过: '2', 审核不通过: '3' }) },
]

/**
 * A flag that is null or undefined does not block the withdrawal; zero as number or text, or an
 * empty text, does.
 */
export const offersWithdrawal = (settings?: WithdrawDetail) =>
  !!settings && ![settings.isEnable, settings.isLcg].some((flag) => flag === 0 || flag === '0' || flag === '')

/** Returns the typed amount, cut to two decimals, and its error message. */
export function settledAmount(typed: string, { canWithdrawAmount }: WithdrawDetail) {
  const text = typed.trim()
  // Accepts `5.` and `.5` but refuses signs and exponents such as `1e3`. Empty text passes without
  // an error.
  if (text && !/^(\d+\.?\d*|\.\d+)$/.test(text)) return { text: '', error: '请输入提现金额' }
  // Cuts instead of rounding, and the limit is checked afterwards: with 100 available, `100.009`
  // becomes `100.00` and is accepted.
  const cut = text.replace(/(\.\d\d)\d+$/, '$1')
  return { text: cut, error: toCents(cut) > toCents(canWithdrawAmount) ? '剩余可提现金额不足' : '' }
}

/** Returns the lines for fee and received amount. It calculates in cents, so that both add up to the amount. */
export function feeLines(typed: string, settings: WithdrawDetail) {
  const { text } = settledAmount(typed, settings)
  const rate = `（费率：${settings.feeRate ?? ''}%）`
  const isKua = String(settings.isKua)
  // Empty or refused text and an unknown `isKua` all give zero lines, so no fee is shown that
  // could not be calculated.
  if (!text || !['0', '1'].includes(isKua)) return [`服务费：0.00元${rate}`, '到账金额：0.00元']
  const amount = toCents(text)
  // Makes the percentage a whole number: 0.6 becomes 6000 millionths.
  const millionths = Math.round((Number(settings.feeRate) || 0) * 10_000)
  // For 202.5 yuan, 20250 × 6000 / 1000000 = 121.5 rounds to 122 cents. The minimum fee applies if
  // it is higher.
  const fee = Math.max(Math.round((amount * millionths) / 1_000_000), toCents(settings.minWithdrawFee))
  // Exactly one million yuan still takes the lower charge; one cent more takes the higher one.
  const crossBank =
    isKua === '1' ? toCents(amount > MILLION_IN_CENTS ? settings.withdrawBankKuaUp : settings.withdrawBankKuaInner) : 0
  return [
    `服务费：${toYuan(fee)}元${rate}${isKua === '1' ? `+ 跨行提现${toYuan(crossBank)}元` : ''}`,
    `到账金额：${toYuan(Math.max(0, amount - fee - crossBank))}元`,
  ]
}
