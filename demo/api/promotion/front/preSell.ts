/*
 * Serves presale deals, promotion type 103. The detail joins three sources: the common fields and
 * price from askedActivity, the deposit figures from depositOf, and the times for the final
 * payment and delivery, which are passed on from the activity unchanged.
 */
import type * as calls from '@/api/promotion/front/preSell'
import { askedActivity } from '../../../areas/promotion/detail'
import { depositOf } from '../../../areas/promotion/stages'
import { zoneList } from '../../../areas/zones/lists'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/preSell/list': (call) => zoneList(call, 103),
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
