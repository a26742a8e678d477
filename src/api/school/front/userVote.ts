/*
 * Builds the callers that submit a member's ballots for an entry and report the watching of its
 * video.
 */
import { get, postJson } from '@/api/call'
import type { Id } from '@/utils/types'
import type { Visitor } from './voteApplication'

export interface Ballot {
  candidateId: Id
  candidateName: string
  rewardId: Id
}

export interface WatchReport {
  applicationId: Id
  browseTime: number
  timestamp: string
  memberId: Id
}

export const userVoteAddNew = postJson('v3/school/front/userVote/addNew')<
  Visitor & { activityId: Id; applicationId: Id; rewardList: Ballot[] }
>

/**
 * `sign` is not part of `WatchReport`, so the caller must add it to the report.
 */
export const userVoteBrowseVideo = get('v3/school/front/userVote/browseVideo')<WatchReport & { sign: string }>
