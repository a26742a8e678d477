/*
 * Holds what the matchmaking deals have in common: finding people, arithmetic on money, notices
 * and payments. Amounts are in yuan outside and are computed in cents inside. `onceFor` and `pay`
 * both record handled requests in `lyRequests`, under keys that begin with the member id. `pay`
 * opens a payment or reuses the one with the same `paySn`; `payBack` and `closePayment` later find
 * it by that number.
 */
import type { LyPayAnswer } from '@/api/zozorazor/deals'
import { cents, MINUTE, refuse, timeText, yuan, type Call } from '../../../core'
import type { World } from '../../../world'
import { doPay, openPayment } from '../../payment/payment'
import type { Payment } from '../../payment/records'
import { BALANCE, changeBalance } from '../../wallet/balance'
import { accountOf, ownAccount } from '../accounts'
import { writeMessage, type Note } from '../messages'
import { maskedName } from '../profile'
import type { Pair } from './records'

export const ownId = (call: Call) => ownAccount(call).memberId
/**
 * The member must belong to the match: for a stranger this returns the first of the two.
 */
export const otherOf = ({ memberIds: [a, b] }: Pair, memberId: number) => (a === memberId ? b : a)
export const nicknameOf = (world: World, memberId: number) => accountOf(world, memberId)!.nickname
export const matchmakerOf = (world: World, mmId: number) => world.lyMatchmakers.find((one) => one.mmId === mmId)
/**
 * The name given as a matchmaker goes first. The account is read, and must exist, only if there is
 * none.
 */
export const nameMaskOf = (world: World, memberId: number) =>
  maskedName(matchmakerOf(world, memberId)?.practice.realName ?? accountOf(world, memberId)!.profile.realNameMask)

export const money = (amount: number | string) => `¥${yuan(cents(amount))}`
/**
 * Adds whole cents, so 0.1 and 0.2 give 0.3 and not 0.30000000000000004.
 */
export const sum = (amounts: (number | string)[]) => amounts.reduce<number>((all, one) => all + cents(one), 0) / 100
/**
 * Rounds to the nearest cent: half of 9.99 is 499.5 cents and becomes 5.
 */
export const share = (amount: number, ratio: number) => Math.round(cents(amount) * ratio) / 100
/**
 * Compares year and month as text, so `time` must have the format of `timeText`.
 */
export const isThisMonth = (time: string) => time.slice(0, 7) === timeText().slice(0, 7)

export function notify(world: World, to: number[], category: Note['category'], ...texts: [string, string, string?]) {
  const [title, content, actionPath] = texts
  for (const memberId of to) writeMessage(world, memberId, { category, title, content, actionPath })
}

/** Refunds a payment. Only money that came from the balance goes back to it. */
export function payBack(world: World, paySn: string, memberId: number, amount: number, description: string) {
  const payment = world.payments.find((one) => one.paySn === paySn)
  // Seeded orders have no payment. They count as paid from the balance.
  if (!payment || payment.payMethod === 'balance')
    changeBalance(world, memberId, amount, { type: BALANCE.refund, description })
}

/** Runs a request once per request id. Repeats get the first success; after a refusal the id can be used again. */
export function onceFor<Result>(call: Call, requestId: unknown, run: () => Result) {
  const key = `${ownId(call)}:${requestId || refuse(255, '缺少请求标识')}`
  // The result is stored after `run` returns, so a throw leaves the id unused. `run` must not
  // return null or undefined, because `??=` would then run it again on a repeat.
  return (call.world.lyRequests[key] ??= run()) as Result
}

type Bill = Pick<Payment, 'paySn' | 'amount' | 'purpose' | 'title'>
const WALLETS: Record<number, string> = { 1: 'wx', 2: 'alipay' }

/** Pays by balance at once. A payment app confirms later, by `payNo`. `check` throws if the bill cannot be paid. */
export function pay(call: Call, bill: Bill, check: () => void): LyPayAnswer {
  const { world, data } = call
  const memberId = ownId(call)
  const shown = { payNo: bill.paySn, payAmt: bill.amount }
  const known = world.payments.find(({ paySn }) => paySn === bill.paySn)
  const key = `${memberId}:${bill.paySn}:${data.idempotentKey || refuse(255, '缺少请求标识')}`
  // Must stand before `check`, which may refuse a bill that is already paid. A repeat with the
  // same key is answered as paid and moves no money.
  if (known?.paid && world.lyRequests[key]) return { ...shown, paid: 1 }
  check()
  // A second try, perhaps through another channel, continues the payment that is already open.
  const payment = known ?? openPayment(world, [], { ...bill, memberId })
  // Noted before the money moves. If paying by balance fails, the payment stays unpaid, so the
  // test above does not mistake the next try for a success.
  world.lyRequests[key] = true
  // Channel 4 is the balance. `doPay` gets a call whose data is rebuilt from the bill, so the
  // request cannot name another payment.
  if (Number(data.payChannel) === 4) {
    doPay({ ...call, data: { paySn: bill.paySn, payMethod: 'balance', payPwd: data.payPwd } }, call.member())
    return { ...shown, paid: 1 }
  }
  const payMethod = WALLETS[data.payChannel] ?? refuse(255, '不支持的支付方式')
  // Replaces earlier trades, so only the channel chosen last is open.
  payment.trades = [{ tradeNo: bill.paySn, payMethod, state: 'open' }]
  if (world.settings.ly_pay_form === 'params')
    return {
      ...shown,
      payParams: JSON.stringify({ prepayId: bill.paySn }),
      expireTime: timeText(Date.now() + 15 * MINUTE),
    }
  const payUrl = `/demo/pay-notice?payNo=${bill.paySn}`
  return payMethod === 'wx'
    ? { ...shown, actionType: 'redirect', payUrl }
    : { ...shown, actionType: 'autopost', payHtml: `<form method="post" action="${payUrl}"></form>` }
}

/**
 * Leaves a payment that is already paid as it is.
 */
export function closePayment(world: World, paySn: string) {
  for (const payment of world.payments) if (payment.paySn === paySn && !payment.paid) payment.closed = true
}
