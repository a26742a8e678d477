import type * as calls from '@/api/school/front/voteDeco'
import { awards, entries } from '../../../areas/topic/votes'
import type { Answers } from '../../../core'

export default {
  'POST v3/school/front/voteDeco/index': () => ({
    subjectNum: entries.length,
    voteNum: entries.reduce((sum, one) => sum + one.voteNum, 0),
    voterNum: 5214,
    voteRewardDecoList: awards,
  }),
} satisfies Answers<typeof calls>
