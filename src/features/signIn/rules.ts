import type { SignDay, SignInfo } from '@/api/promotion/front/sign'
import { parseTime } from '@/utils/countdown'

export const SIGNED = 2
export const PER_PAGE = 8
const LONG_STREAK = 5

export const isSigned = ({ signRecordState }: SignDay) => Number(signRecordState) === SIGNED

/** Returns the position of today in the list, or 0 if it is missing. */
export const todayIndex = (days: SignDay[], today: string) =>
  Math.max(0, days.map(({ date }) => date).lastIndexOf(today))

/** Counts signed days in a row up to today. After a bonus (`continueNum` days) the count restarts, but only once. */
function streakOf(days: SignDay[], today: number, continueNum: number) {
  let count = 0
  while (days[today - count] && isSigned(days[today - count])) count++
  return count > continueNum ? count - continueNum : count
}

type Rewards = Pick<SignInfo, 'continueNum' | 'integralPerSign' | 'bonusIntegral' | 'bonusVoucher' | 'bonusVoucherName'>

export function streakLines(info: Rewards, days: SignDay[], today: number) {
  const { integralPerSign, bonusIntegral, bonusVoucher, bonusVoucherName } = info
  const continueNum = Number(info.continueNum)
  if (!(continueNum > 0)) return []
  const count = streakOf(days, today, continueNum)
  const sum = integralPerSign > 0 ? ` 累计积分${count * integralPerSign}` : ''
  const voucher = bonusVoucher > 0 ? `,墟券:${bonusVoucherName} ` : ''
  return [
    ...(count > LONG_STREAK ? [`您已连续签到${count}天，${sum}`] : []),
    ...(count === continueNum ? [`您已连续签到${count}天, 获得积分奖励${bonusIntegral} ${voucher}`] : []),
  ]
}

export const calendarPages = (days: SignDay[]) =>
  Array.from({ length: Math.ceil(days.length / PER_PAGE) }, (_, at) => days.slice(at * PER_PAGE, (at + 1) * PER_PAGE))

/** Returns the phase of the activity and the time at which this phase ends. */
export function phaseOf({ startTime, endTime }: Pick<SignInfo, 'startTime' | 'endTime'>, now: number) {
  if (now < parseTime(startTime)) return { phase: 'before', until: startTime } as const
  return now < parseTime(endTime) ? ({ phase: 'running', until: endTime } as const) : ({ phase: 'ended' } as const)
}
