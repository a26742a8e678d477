import { refuse, timeText } from '../../core'
import { addByTime } from '../../log'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import type { PointsLog } from './records'

type Reason = Pick<PointsLog, 'typeDesc' | 'description'>

/** Every change of points goes through here: adds them (negative numbers take them) and writes the log row. */
export function changePoints(world: World, memberId: number, points: number, reason: Reason, at = Date.now()) {
  const member = memberOf(world, memberId)
  if (!Number.isInteger(points)) refuse(255, '积分须为整数')
  if (member.integral + points < 0) refuse(255, '积分不足')
  if (!points) return
  member.integral += points
  addByTime(world.pointsLogs, 'createTime', {
    logId: world.newId(),
    memberId,
    type: points > 0 ? 1 : 2,
    value: Math.abs(points),
    createTime: timeText(at),
    ...reason,
  })
}
