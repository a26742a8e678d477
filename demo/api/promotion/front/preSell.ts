import type * as calls from '@/api/promotion/front/preSell'
import { askedActivity } from '../../../areas/promotion/detail'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/preSell/detail': (call) => {
    const { activity, common, price } = askedActivity(call, 103)
    const { type, firstMoney, firstExpand, remainStartTime, remainEndTime, deliverTime } = activity
    return {
      ...common,
      type,
      firstMoney,
      firstExpand,
      presellPrice: price,
      remainStartTime,
      remainEndTime,
      deliverTime,
    }
  },
} satisfies Answers<typeof calls>
