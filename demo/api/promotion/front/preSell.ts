import type * as calls from '@/api/promotion/front/preSell'
import { askedActivity } from '../../../areas/promotion/detail'
import { depositOf } from '../../../areas/promotion/stages'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/preSell/detail': (call) => {
    const { activity, product, common, price } = askedActivity(call, 103)
    const { type, remainStartTime, remainEndTime, deliverTime } = activity
    return {
      ...common,
      type,
      ...depositOf(activity, product),
      presellPrice: price,
      remainStartTime,
      remainEndTime,
      deliverTime,
    }
  },
} satisfies Answers<typeof calls>
