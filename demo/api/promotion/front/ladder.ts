/*
 * Serves ladder group deals, promotion type 105, to buyers. The detail merges the common fields
 * from askedActivity with the deposit, the joined count and the levels, which ladderLevels works
 * out for the product asked about.
 */
import type * as calls from '@/api/promotion/front/ladder'
import { askedActivity } from '../../../areas/promotion/detail'
import { ladderLevels } from '../../../areas/promotion/promotions'
import { zoneList } from '../../../areas/zones/lists'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/ladder/group/list': (call) => zoneList(call, 105),
  'GET v3/promotion/front/ladder/group/detail': (call) => {
    const { activity, product, common } = askedActivity(call, 105)
    const { advanceDeposit, joinedNum, buyLimit } = activity
    return { ...common, advanceDeposit, joinedNum, buyLimitNum: buyLimit, ...ladderLevels(activity, product) }
  },
} satisfies Answers<typeof calls>
