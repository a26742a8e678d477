/*
 * Ties the cashback queue to the order events: a paid order takes a place and a refunded one gives
 * it up, while a hook pays one reward at a time. The queries look up the running activity's id
 * when they are built.
 */
import { defineArea } from '../../area'
import { joinQueue, leaveQueue, payNextReward } from './queue'
import { makeCashbacks, runningActivity } from './seed'

export default defineArea({
  records: { cashbacks: makeCashbacks },
  on: { 'order-paid': joinQueue, 'order-refunded': leaveQueue },
  openings: {
    '/extra/freeQueue/list': { query: (world) => `activityId=${runningActivity(world).promotionId}` },
    '/extra/freeQueue/index': { query: (world) => `freeQueueId=${runningActivity(world).promotionId}` },
  },
  hooks: {
    cashback: {
      about:
        'Pays the next reward of the running cashback queue. Other activities: 7301 has not begun, 7302 has ended, 7303 lists shops',
      run: ({ world }) => payNextReward(world, runningActivity(world).promotionId),
    },
  },
})
