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
        'The next buyer of the running cash-back queue gets the reward (7301 is to come, 7302 over, 7303 of shops)',
      run: ({ world }) => payNextReward(world, runningActivity(world).promotionId),
    },
  },
})
