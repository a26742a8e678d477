/*
 * Builds the cashback activities: the running one, based on the first activity of type 602, and
 * three more with fixed ids. The world's activities must exist before this runs. Only the running
 * one gets a filled queue, and the times made here are counted from the current time.
 */
import { HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { goodsIdsOf } from '../goods/goods'
import { slide } from '../home/decoParts'
import { vacantPlace } from './queue'
import type { Cashback, Place } from './records'

const inHours = (hours: number) => timeText(Date.now() + hours * HOUR)

const SURNAMES = '王李叶陈刘吴周徐潘何蔡'
const PLACES = 100
/**
 * Number of rewarded places and also the index of the one that waits: 0 to 87 are rewarded, 88
 * waits, and 89 to 99 are free.
 */
const REWARDED = 88

/** Creates a queue in which all buyers but the last have their reward. Free places follow. */
const longQueue = () =>
  Array.from({ length: PLACES }, (_, at): Place => {
    if (at > REWARDED) return vacantPlace()
    const waits = at === REWARDED
    // Steps of 7 through the 11 surnames use each one before any repeats. The time factors keep
    // the queue in the past: place 87 got its reward about 2.3 hours ago, and place 88 joined
    // about 21.4 hours ago.
    return {
      orderSn: String(880_000_001 + at),
      memberId: waits ? 1002 : 0,
      memberName: `${SURNAMES[(at * 7) % SURNAMES.length]}**`,
      amount: [13.8, 9.6, 21.5, 13.8, 17.2][at % 5],
      addTime: inHours(-230 + at * 2.37),
      receiveTime: waits ? '' : inHours(-212 + at * 2.41),
    }
  })

export const runningActivity = ({ activities }: World) => activities.find((one) => one.promotionType === 602)!

export function makeCashbacks(world: World): Cashback[] {
  const activity = runningActivity(world)
  const { promotionId, startTime, endTime } = activity
  const goodsIds = goodsIdsOf(activity)
  // `more` is spread last, so it replaces the defaults, which are goods as the kind, the first
  // four goods and an empty queue.
  const one = (id: number, activityName: string, picture: string, more: Partial<Cashback>): Cashback => ({
    promotionId: id,
    activityName,
    banner: slide(picture, activityName, '下单排队，按顺序返现'),
    activityType: 1,
    listedIds: goodsIds.slice(0, 4),
    startTime,
    endTime,
    queue: [],
    ...more,
  })
  return [
    one(promotionId, '年货排队免单', 'red-envelope-red', { listedIds: goodsIds, queue: longQueue() }),
    one(7301, '开春排队免单', 'seedling-mint', { startTime: inHours(240), endTime: inHours(720) }),
    one(7302, '秋收排队免单', 'sheaf-of-rice-yellow', { startTime: inHours(-1440), endTime: inHours(-720) }),
    one(7303, '好店排队免单', 'house-with-garden-peach', { activityType: 2, listedIds: [102, 105, 107, 112] }),
  ]
}
