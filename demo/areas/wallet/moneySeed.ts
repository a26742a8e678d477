/*
 * Builds the wallet's demonstration history, with times counted back from now so that it stays
 * recent. Recharges and withdrawals come first, and the balance log is then derived from them and
 * from a table of other changes. The log ends with one balancing entry, so the member's balance
 * must be set before it is made.
 */
import { cents, DAY, timeText } from '../../core'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import { OWNER } from '../account/seed'
import { BALANCE } from './balance'
import type { BalanceLog, CashAccount, Recharge, Withdrawal } from './records'
import { BANKS, newWithdrawal } from './withdrawal'

/** Returns a time some days ago, at a varying time of day. */
const ago = (days: number) => Date.now() - days * DAY - ((days * 7) % 9) * 1_337_000

/** Member who has bound both Alipay and WeChat for withdrawals. */
export const BOUND = 1004

/**
 * The accountId matters just for stored accounts. makeWithdrawals leaves it at 0, because
 * newWithdrawal reads only the owner, code, number and name.
 */
const accountOf = (memberId: number, accountCode: CashAccount['accountCode'], accountId = 0): CashAccount => ({
  accountId,
  memberId,
  accountCode,
  ...(accountCode === 'WXPAY'
    ? { accountNumber: `oXl5k4Rm${memberId}`, accountName: '' }
    : memberId === OWNER
      ? { accountNumber: 'qiuyue@example.com', accountName: '陈秋月' }
      : { accountNumber: '13800138003', accountName: '林阿福' }),
})

export const makeAccounts = () => [accountOf(BOUND, 'ALIPAY', 801), accountOf(BOUND, 'WXPAY', 802)]

/**
 * Rows lie six days apart, newest first, as the world's list requires. The one at index 1 has id
 * 822 and is a paid recharge of 100 yuan from eight days ago.
 */
export const makeRecharges = (world: World): Recharge[] =>
  [200, 100, 500, 50, 1000, 200, 100, 300, 50, 500, 200, 100, 88.8].map((payAmount, at) => {
    // The two unpaid rows get neither a method name nor a trade number. Of the paid ones, indexes
    // 3, 9 and 12 divide by 3 and count as Alipay.
    const isPaid = at !== 0 && at !== 6
    return {
      rechargeId: 821 + at,
      rechargeSn: world.newSn(),
      memberId: OWNER,
      payAmount,
      payState: isPaid ? 2 : 1,
      rechargeName: isPaid ? (at % 3 ? '微信支付' : '支付宝') : '',
      tradeSn: isPaid ? world.newSn() : '',
      createTime: timeText(ago(2 + at * 6)),
    }
  })

export function makeWithdrawals(world: World) {
  // The finish lies an eighth of a day, three hours, after the application made the same number of
  // days ago.
  const done = (days: number) => ({ state: 2, receiveState: 1, finishTime: timeText(ago(days) + DAY / 8) }) as const
  // ago adds up to about three hours to the age: 0.8 days is 19.2 hours plus 2.1, so about 21.3,
  // still below 24. Check this sum before raising the number.
  const rows: [days: number, CashAccount['accountCode'], amount: number, Partial<Withdrawal>][] = [
    [0.2, 'ALIPAY', 300, {}],
    // The member can still accept the money of the next two. They must be less than 24 hours old for this.
    [0.4, 'WXPAY', 120, { state: 2 }],
    [0.8, 'WXPAY', 60, { state: 2, wxType: 'MINIAPP' }],
    [12, 'ALIPAY', 500, done(12)],
    [19, 'ALIPAY', 200, { state: 3, failReason: '收款人姓名与支付宝账号不一致' }],
    [27, 'WXPAY', 80, { state: 4, failReason: '超过24小时未确认收款' }],
    [41, 'WXPAY', 150, done(41)],
  ]
  // The later spreads win: more replaces the state 1 and the empty fields from newWithdrawal. Ids
  // run from 851, so 854, which a page opens, is the Alipay withdrawal of 500 yuan.
  return rows.map(([days, code, amount, more], at) => ({
    ...newWithdrawal(world, accountOf(OWNER, code), amount, ago(days)),
    cashId: 851 + at,
    ...more,
  }))
}

/**
 * A negative amount is an expense. Without validDays a row has no expiry, while 0 makes it expire
 * at its own time.
 */
const OTHER_CHANGES: [days: number, type: number, amount: number, description: string, validDays?: number][] = [
  [2, BALANCE.commission, 12.6, '推广「山野土蜂蜜」的佣金'],
  [4, BALANCE.spent, -86.4, '购买五常稻花香新米'],
  [6, BALANCE.cashBack, 39.9, '排队免单返现', 90],
  [7, BALANCE.refund, 29.8, '贵妃芒坏果退款'],
  [9, BALANCE.spent, -158, '购买福鼎老白茶饼'],
  [11, BALANCE.expired, -5, '', 0],
  [15, BALANCE.firstCashBack, 8, '首次参加排队免单赠送'],
  [17, BALANCE.spent, -45.8, '购买散养土鸡蛋'],
  [22, BALANCE.removed, -20, '重复发放的赶墟补贴收回'],
  [23, BALANCE.added, 40, '赶墟日补贴'],
  [31, BALANCE.spent, -268, '购买农家腊肉'],
]

/** Seeds the demonstration member's balance log. It adds up to the current balance. */
export function makeBalanceLogs(world: World) {
  const logs: BalanceLog[] = []
  let sum = 0
  function log(createTime: string, type: number, amount: number, description: string, expireTime = '') {
    const changeValue = Math.abs(amount)
    const freezeValue = type === BALANCE.frozen || type === BALANCE.thawed ? changeValue : 0
    const row = { logId: world.newId(), memberId: OWNER, type, changeValue, freezeValue, description }
    // Putting each row in front decides the order of rows with equal times, since the final sort
    // is stable. The rows of one withdrawal share applyTime and so read withdrawn, thawed, frozen
    // from the top.
    logs.unshift({ ...row, state: amount > 0 ? 1 : 2, createTime, expireTime })
    // The sum is kept in cents, so adding decimal yuan leaves no rounding errors.
    sum += cents(amount)
  }
  for (const { payState, createTime, payAmount, rechargeName, rechargeSn } of world.recharges)
    if (payState === 2) log(createTime, BALANCE.recharge, payAmount, `${rechargeName}充值，单号${rechargeSn}`)
  // Repeats the steps of applyWithdrawal and review. An approved 500 gives -500, +500, -500 and
  // costs 500 in the end, a refused 200 comes to 0, and a pending 300 stays frozen at -300.
  for (const { state, applyTime, cashAmount, cashSn, receiveType } of world.withdrawals) {
    log(applyTime, BALANCE.frozen, -cashAmount, `申请提现，单号${cashSn}`)
    if (state > 1)
      log(applyTime, BALANCE.thawed, cashAmount, `${state > 2 ? '提现失败，退回余额' : '提现审核通过'}，单号${cashSn}`)
    if (state === 2) log(applyTime, BALANCE.withdrawal, -cashAmount, `提现到${BANKS[receiveType]}，单号${cashSn}`)
  }
  for (const [days, type, amount, description, validDays] of OTHER_CHANGES) {
    const until = validDays === undefined ? '' : timeText(ago(days) + validDays * DAY)
    log(timeText(ago(days)), type, amount, description, until)
  }
  // Must come after all other rows, because it fills the gap between them and the balance. They
  // add up to 1505.9 yuan, so a balance of 2000 would make this entry 494.1. At 120 days it is
  // also the oldest row.
  log(timeText(ago(120)), BALANCE.added, (cents(memberOf(world, OWNER).balance) - sum) / 100, '合作社年度分红')
  return logs.sort((a, b) => b.createTime.localeCompare(a.createTime))
}
