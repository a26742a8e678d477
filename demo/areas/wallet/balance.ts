import { cents, refuse, timeText } from '../../core'
import { addByTime } from '../../log'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import type { BalanceLog } from './records'

/** Types of entries in the balance log. */
export const BALANCE = {
  recharge: 1,
  refund: 2,
  spent: 3,
  withdrawal: 4,
  added: 5,
  removed: 6,
  frozen: 7,
  thawed: 8,
  cashBack: 9,
  firstCashBack: 10,
  expired: 11,
  commission: 12,
} as const

type Reason = Pick<BalanceLog, 'type' | 'description'> & Partial<Pick<BalanceLog, 'expireTime'>>

/** Every change of a balance goes through here: adds yuan (negative amounts take them) and writes the log row. */
export function changeBalance(world: World, memberId: number, amount: number, reason: Reason, at = Date.now()) {
  const member = memberOf(world, memberId)
  const change = cents(amount)
  if (!Number.isFinite(change)) refuse(255, '金额不正确')
  if (cents(member.balance) + change < 0) refuse(255, '余额不足')
  if (!change) return
  member.balance = (cents(member.balance) + change) / 100
  const changeValue = Math.abs(change) / 100
  addByTime(world.balanceLogs, 'createTime', {
    logId: world.newId(),
    memberId,
    state: change > 0 ? 1 : 2,
    changeValue,
    freezeValue: reason.type === BALANCE.frozen || reason.type === BALANCE.thawed ? changeValue : 0,
    createTime: timeText(at),
    expireTime: '',
    ...reason,
  })
}
