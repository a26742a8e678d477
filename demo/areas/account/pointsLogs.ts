/*
 * Supplies the points history: 35 rows made by repeating the seven changes below five times,
 * newest first.
 */
import { HOUR, timeText } from '../../core'
import type { PointsLog } from '../points/records'
import { OWNER } from './seed'

const changes = [
  [5, '每日签到', '签到送积分'],
  [100, '订单退回', '订单取消，退回抵扣的积分'],
  [50, '抽奖中奖', '幸运大转盘中奖'],
  [-200, '下单抵扣', '下单时使用积分抵扣现金'],
  [50, '每日签到', '连续签到7天，额外奖励'],
  [5, '每日签到', '签到送积分'],
  [-50, '积分抽奖', '参加幸运大转盘'],
] as const

/** Creates the demonstration member's past changes of points. `integral` already includes them. */
export const makePointsLogs = (): PointsLog[] =>
  Array.from({ length: 35 }, (_, at) => {
    // The index wraps around, so row 7 repeats row 0.
    const [points, typeDesc, description] = changes[at % changes.length]
    // Times run from 26 hours ago back to about 60 days ago (26 + 34 × 41.3 hours).
    return {
      logId: 801 + at,
      memberId: OWNER,
      type: points > 0 ? 1 : 2,
      value: Math.abs(points),
      typeDesc,
      description,
      createTime: timeText(Date.now() - (26 + at * 41.3) * HOUR),
    }
  })
