/*
 * Checks the streak messages and the position of today in the list, using short strings of marks
 * as sign-in calendars.
 */
import { expect, test } from 'vitest'
import { streakLines, todayIndex } from './rules'

const daysOf = (marks: string) =>
  [...marks].map((mark, at) => ({ date: `d${at}`, signRecordState: mark === 'x' ? 2 : 1 }))
const rewards = { integralPerSign: 5, bonusIntegral: 50, bonusVoucher: 1, bonusVoucherName: '好运券' }

// The last mark is today. With nine signed days and a bonus after 3, the count restarts once: 9 -
// 3 = 6 days, worth 6 * 5 = 30 points.
test.each([
  ['xx-', 3, []],
  ['xxx', 3, ['您已连续签到3天, 获得积分奖励50 ,墟券:好运券 ']],
  ['-xxxxx', 7, []],
  ['xxxxxxx', 7, ['您已连续签到7天， 累计积分35', '您已连续签到7天, 获得积分奖励50 ,墟券:好运券 ']],
  ['xxxxxxxxx', 7, []],
  ['xxxxxxxxx', 3, ['您已连续签到6天， 累计积分30']],
  ['xxxxxxxxxx', 0, []],
])('the sign-in days %s (x = signed) with a bonus after %i days show %j', (marks, continueNum, lines) => {
  expect(streakLines({ ...rewards, continueNum }, daysOf(marks), marks.length - 1)).toEqual(lines)
})

test('if today is not in the list, the first day counts as today', () => {
  expect(['d2', 'other'].map((today) => todayIndex(daysOf('---'), today))).toEqual([2, 0])
})
