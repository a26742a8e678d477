import type * as calls from '@/api/school/front/voteApplication'
import { entries } from '../../../areas/topic/votes'
import { paged, sameId, type Answers, type Call } from '../../../core'

function ranking(call: Call, rewardId?: unknown) {
  const { keyword = '' } = call.data
  const found = entries.filter(
    (one) => one.subjectName.includes(keyword) && (!rewardId || sameId(one.rewardId, rewardId)),
  )
  return paged(call, rewardId ? found.map((one, at) => ({ ...one, sn: at + 1 })) : found)
}

export default {
  'POST v3/school/front/voteApplication/getAllList': (call) => ranking(call),
  'POST v3/school/front/voteApplication/getList': (call) => ranking(call, call.data.rewardId),
  'POST v3/school/front/voteApplication/addVisitLog': () => null,
} satisfies Answers<typeof calls>
