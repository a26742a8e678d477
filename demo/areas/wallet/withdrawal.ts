/*
 * Handles withdrawals from application to arrival. applyWithdrawal checks the request, freezes the
 * amount and stores a row in state 1; review then either gives the money back or takes it for
 * good. An approved Alipay withdrawal arrives at once, but a WeChat one waits until transferNotice
 * reports that the member has accepted it. All balance changes go through changeBalance, and
 * withdrawalRow shapes a withdrawal for display.
 */
import { cents, refuse, sameId, timeText, type Call } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import { BALANCE, changeBalance } from './balance'
import type { CashAccount, Withdrawal } from './records'

export const BANKS = { ALIPAY: '支付宝', WXPAY: '微信' }
const STATES = { 1: '提现中', 2: '提现成功', 3: '提现失败', 4: '提现已关闭' }
/**
 * In cents, unlike the amount below. At a rate of 0.6, 300 yuan costs 30000 * 60 / 10000 = 180
 * cents, or 1.8 yuan, while 10 yuan would cost 6 cents and is raised to 10.
 */
const MIN_FEE = 10
/** WeChat withdrawals up to this amount in yuan need no review. */
const AT_ONCE = 200

export function accountsOf({ world, member }: Call) {
  const { memberId } = member()
  return world.cashAccounts.filter((one) => one.memberId === memberId)
}

/**
 * Searches just the calling member's accounts, so the id of someone else's account is refused like
 * an unknown one.
 */
export const ownAccount = (call: Call) =>
  accountsOf(call).find((one) => sameId(one.accountId, call.data.accountId)) ?? refuse(255, '提现账号不存在')

export function checkPassword(member: Member, payPwd: unknown) {
  // Has to come first: with no password set, a missing payPwd could equal the missing value and
  // pass.
  if (!member.payPwd) refuse(255, '您还未设置支付密码')
  if (payPwd !== member.payPwd) refuse(255, '支付密码错误，请重新输入')
}

/** Returns the fee in yuan. `rate` is a percentage. */
const feeOf = (amount: number, rate: number) =>
  rate > 0 ? Math.max(MIN_FEE, Math.round((cents(amount) * cents(rate)) / 10_000)) / 100 : 0

/**
 * Only builds the row and leaves the balance alone, which lets the seed use it for past
 * withdrawals. The fee is not added to cashAmount but comes off what arrives.
 */
export const newWithdrawal = (world: World, account: CashAccount, cashAmount: number, at = Date.now()): Withdrawal => ({
  cashId: world.newId(),
  cashSn: world.newSn(),
  memberId: account.memberId,
  cashAmount,
  serviceFee: feeOf(
    cashAmount,
    Number(world.settings[account.accountCode === 'WXPAY' ? 'withdraw_wx_fee' : 'withdraw_alipay_fee']),
  ),
  state: 1,
  failReason: '',
  receiveState: 0,
  receiveType: account.accountCode,
  receiveAccount: account.accountNumber,
  receiveName: account.accountName,
  wxType: account.accountCode === 'WXPAY' ? 'APP' : '',
  applyTime: timeText(at),
  finishTime: '',
})

/** Applies for a withdrawal. The amount is frozen until the review. */
export function applyWithdrawal(call: Call) {
  const { world, data } = call
  const { settings } = world
  const member = call.member()
  if (member.isVirtually) refuse(255, '虚拟会员不能提现')
  checkPassword(member, data.payPwd)
  const account = ownAccount(call)
  const isWechat = account.accountCode === 'WXPAY'
  if (settings[isWechat ? 'withdraw_wxpay_is_enable' : 'withdraw_alipay_is_enable'] !== '1')
    refuse(255, `暂不支持提现到${BANKS[account.accountCode]}`)
  const amount = cents(data.cashAmount) / 100
  // Negated so that an unreadable amount, which compares false with everything, is refused here.
  // The check of the maximum would let NaN through.
  if (!(amount > 0 && amount >= Number(settings.min_withdraw_amount)))
    refuse(255, `单笔最低提现${settings.min_withdraw_amount}元`)
  if (amount > Number(settings.max_withdraw_amount)) refuse(255, `单笔最高提现${settings.max_withdraw_amount}元`)

  const withdrawal = newWithdrawal(world, account, amount)
  // Throws if the balance is too small, so the row must not be stored before this succeeds.
  changeBalance(world, member.memberId, -amount, {
    type: BALANCE.frozen,
    description: `申请提现，单号${withdrawal.cashSn}`,
  })
  world.withdrawals.unshift(withdrawal)
  // Must follow the freeze, because review starts by thawing the amount. A WeChat withdrawal of
  // 200 yuan is approved here, while one of 200.01 waits.
  if (isWechat && amount <= AT_ONCE) review(world, withdrawal)
  return withdrawal
}

/** Approves a withdrawal. With a reason, refuses it and gives the money back. */
export function review(world: World, withdrawal: Withdrawal, failReason = '') {
  const { memberId, cashAmount, cashSn, receiveType } = withdrawal
  // Guards the money: a second review would thaw the same amount again.
  if (withdrawal.state !== 1) refuse(255, '该提现已处理')
  Object.assign(withdrawal, { state: failReason ? 3 : 2, failReason })
  // Both outcomes first undo the freeze. With 200 yuan and a withdrawal of 50, the balance goes
  // from 150 to 200, and approval takes it back to 150. Thawing first also ensures that the second
  // change finds enough money.
  changeBalance(world, memberId, cashAmount, {
    type: BALANCE.thawed,
    description: `${failReason ? '提现失败，退回余额' : '提现审核通过'}，单号${cashSn}`,
  })
  if (failReason) return
  changeBalance(world, memberId, -cashAmount, {
    type: BALANCE.withdrawal,
    description: `提现到${BANKS[receiveType]}，单号${cashSn}`,
  })
  if (receiveType === 'ALIPAY') receive(withdrawal)
}

const receive = (withdrawal: Withdrawal) => Object.assign(withdrawal, { receiveState: 1, finishTime: timeText() })
/**
 * False for an approved Alipay withdrawal, since review marks it as received straight away.
 */
const canConfirm = ({ state, receiveState }: Withdrawal) => state === 2 && !receiveState
const packageOf = ({ cashSn }: Withdrawal) => `demo+transfer/${cashSn}==`

/** Handles WeChat's report that the member has accepted the money. */
export function transferNotice(world: World, packageInfo: unknown) {
  // Rebuilds the text for each withdrawal and compares, so packageOf must give the same result
  // here as in transferOf.
  const withdrawal = world.withdrawals.find((one) => packageOf(one) === packageInfo) ?? refuse(255, '没有这笔转账')
  // A repeated report changes nothing, keeps the first finishTime and still returns the row.
  if (canConfirm(withdrawal)) receive(withdrawal)
  return withdrawalRow(withdrawal)
}

/**
 * Adds display fields to a copy. For 300 yuan with a fee of 1.8, arriveAmount is 298.2. The last
 * receive text covers states 3 and 4, where the money has gone back to the balance.
 */
export function withdrawalRow(withdrawal: Withdrawal) {
  const { state, receiveState, receiveType, receiveAccount, cashAmount, serviceFee } = withdrawal
  return {
    ...withdrawal,
    arriveAmount: (cents(cashAmount) - cents(serviceFee)) / 100,
    stateValue: STATES[state],
    receiveStateValue: receiveState ? '已到账' : state === 1 ? '待审核' : state === 2 ? '待确认收款' : '已退回余额',
    receiveBank: BANKS[receiveType],
    canConfirm: canConfirm(withdrawal),
    openId: receiveType === 'WXPAY' ? receiveAccount : '',
  }
}

/**
 * Spreading false adds nothing, so the transfer fields appear only while the member can still
 * accept the money.
 */
export const transferOf = (withdrawal: Withdrawal) => ({
  ...withdrawalRow(withdrawal),
  ...(canConfirm(withdrawal) && { mchId: '1900000001', appId: 'wxdemo', packageInfo: packageOf(withdrawal) }),
})
