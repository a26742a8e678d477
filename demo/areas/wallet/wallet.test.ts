// @vitest-environment node
import { afterEach, expect, test, vi } from 'vitest'
import type { Call } from '../../core'
import { makeWorld } from '../../market'
import { PAY_PASSWORD } from '../account/seed'
import { memberOf } from '../account/find'
import { BOUND } from './moneySeed'
import { COIN, coinTotal, FLOW, flowsOf, grantPacket } from './packets'
import { applyWithdrawal, review } from './withdrawal'

// Keeps the fake clock of the last test from leaking into others.
afterEach(() => void vi.useRealTimers())

/**
 * Each call makes a fresh world and a valid application for 50 yuan, in which data replaces single
 * fields. apply is returned uncalled, so that a test can read the balance first or expect it to
 * throw.
 */
function applying(data: object, memberId = BOUND) {
  const world = makeWorld()
  const member = memberOf(world, memberId)
  const call = {
    world,
    member: () => member,
    data: { accountId: 801, cashAmount: '50', payPwd: PAY_PASSWORD, ...data },
  }
  return { world, member, apply: () => applyWithdrawal(call as unknown as Call) }
}

// Each case passes the checks before the one it names: 200.01 is within the limits but a cent
// above the balance of 200, and member 1002 gets past the password check but has no account.
test.each([
  [{ payPwd: '1' }, BOUND, '支付密码错误，请重新输入'],
  [{ cashAmount: '9.99' }, BOUND, '单笔最低提现10元'],
  [{ cashAmount: '2000.01' }, BOUND, '单笔最高提现2000元'],
  [{ cashAmount: '200.01' }, BOUND, '余额不足'],
  [{}, 1002, '提现账号不存在'],
  [{}, 1006, '您还未设置支付密码'],
])('withdrawal %j of member %i is refused and leaves the balance unchanged: %s', (data, memberId, msg) => {
  const { world, member, apply } = applying(data, memberId)
  const { balance } = member
  expect(apply).toThrow(expect.objectContaining({ msg }))
  expect([member.balance, world.withdrawals.some((one) => one.memberId === memberId)]).toEqual([balance, false])
})

// Account 801 is an Alipay one, so the withdrawal still awaits review after apply.
test.each([
  ['', 150],
  ['姓名不符', 200],
])('a review with the refusal reason "%s" leaves %i yuan, and a second review is refused', (reason, balance) => {
  const { world, member, apply } = applying({})
  const withdrawal = apply()
  review(world, withdrawal, reason)
  expect(() => review(world, withdrawal, '再次')).toThrow()
  expect(member.balance).toBe(balance)
})

test('an expired coin does not count in the total, and is logged as expired only once', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const world = makeWorld()
  grantPacket(world, { memberId: 1003, redPacketType: COIN, title: '', amount: 5 }, 1)
  expect(coinTotal(world, 1003)).toBe(5)
  // Advances exactly one hour, to the end of the coin's validity, which already counts as expired.
  // The first flowsOf call empties the coin, so the second finds nothing new to log.
  vi.advanceTimersByTime(3_600_000)
  flowsOf(world, 1003, COIN)
  expect(coinTotal(world, 1003)).toBe(0)
  expect(flowsOf(world, 1003, COIN).map(({ flow }) => flow.flowType)).toEqual([FLOW.expired, FLOW.received])
})
