/*
 * Pure rules for the wallet, without state or requests. One part turns setting values and two
 * facts about the device and member into the functions on offer. The other turns one balance
 * change into display text, where the change type can override sign, amount and description.
 */
import type { BalanceChange } from '@/api/member/front/balanceLog'

/**
 * Accepts 1 and '1'. A missing setting becomes NaN or 0 and so counts as off.
 */
export const isOn = (setting: unknown) => Number(setting) === 1

/**
 * The order of the names must match the destructuring in `walletOffers`, which goes by position.
 */
export const SWITCHES = 'recharge_is_enable,withdraw_wxpay_is_enable,withdraw_alipay_is_enable'

/** Returns what the wallet offers, from the values of the settings in `SWITCHES`. */
export function walletOffers(switches: unknown[], { isIos, isVirtual }: { isIos: boolean; isVirtual: boolean }) {
  // The defaults keep everything off while the list is still empty.
  const [recharge = false, wechatOn = false, alipay = false] = switches.map(isOn)
  const wechat = wechatOn && !isIos
  const withdraw = (wechat || alipay) && !isVirtual
  return { recharge, wechat, alipay, withdraw, accounts: withdraw && isIos }
}

const FROZEN = 7
const THAWED = 8
const CASH_BACK = 9
const EXPIRED = 11

const KINDS: Record<number, string | undefined> = {
  1: '充值',
  2: '退款',
  3: '消费',
  4: '提款',
  5: '系统添加',
  6: '系统减少',
  [FROZEN]: '冻结（总额不变）',
  [THAWED]: '解冻（总额不变）',
  [CASH_BACK]: '排队免单',
  10: '排队免单首购送',
  [EXPIRED]: '资金过期',
  12: '佣金',
}

/** Returns a change of the balance as the log shows it. */
export function logRow(change: BalanceChange) {
  const type = Number(change.type)
  const isIncome = type === CASH_BACK || Number(change.state) === 1
  // With state 2 and value 5, type 3 gives "-¥5" and type 8 plain "¥5".
  const sign = isIncome ? '+' : type === THAWED ? '' : '-'
  return {
    label: KINDS[type] ?? '未知类型',
    amount: type === FROZEN ? `¥${change.freezeValue ?? ''}` : `${sign}¥${change.changeValue}`,
    isIncome,
    description: type === EXPIRED ? '资金已过有效期' : change.description,
    expireTime: ((type === CASH_BACK || type === EXPIRED) && change.expireTime) || '',
  }
}
