/*
 * Builds the caller that fetches a vote summary; its `voteRewardDecoList` can be null, so check
 * before iterating.
 */
import { post } from '@/api/call'
import type { Id } from '@/utils/types'

export interface VoteSummary {
  subjectNum: number
  voteNum: number
  voterNum: number
  voteRewardDecoList: { rewardId: Id; rewardName: string }[] | null
}

export const voteDecoIndex = post('v3/school/front/voteDeco/index')<{ decoId?: Id; rewardIds: Id }, VoteSummary>
