import type * as calls from '@/api/spreader/front/spreaderShare'
import { sameId, type Answers } from '../../../core'

export default {
  'POST v3/spreader/front/spreaderShare/editRelation': ({ world, data, member }) => {
    const own = member()
    const spreader = world.members.find((one) => sameId(one.memberId, data.spreaderMemberId))
    if (spreader && spreader !== own) own.spreaderMemberId ||= spreader.memberId
  },
} satisfies Answers<typeof calls>
