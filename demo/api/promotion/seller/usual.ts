/*
 * Clears the prices of one of the shop's activities of type 106, replacing them with an empty
 * object, and refuses an unknown id.
 */
import type * as calls from '@/api/promotion/seller/usual'
import { plansOf } from '../../../areas/seller/promotions/plans'
import { refuse, sameId, type Answers } from '../../../core'

export default {
  'POST v3/promotion/seller/mobile/usual/updateUsualProduct': (call) => {
    const own = plansOf(call, 106).find(({ promotionId }) => sameId(promotionId, call.data.usualId))
    if (!own) refuse(255, '活动不存在')
    own.prices = {}
  },
} satisfies Answers<typeof calls>
