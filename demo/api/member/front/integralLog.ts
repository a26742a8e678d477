/*
 * Gives the member's points balance and the log of its changes, one type at a time.
 */
import type * as calls from '@/api/member/front/integralLog'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/member/front/integralLog/getMemberIntegral': ({ member }) => ({ memberIntegral: member().integral }),
  'POST v3/member/front/integralLog/list': (call) => {
    // A `type` that is missing or not a number becomes `NaN`, which equals nothing, so the list is
    // empty.
    const { memberId } = call.member()
    return paged(
      call,
      call.world.pointsLogs.filter((log) => log.memberId === memberId && log.type === Number(call.data.type)),
    )
  },
} satisfies Answers<typeof calls>
