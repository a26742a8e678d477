import { post, postJson } from '@/api/call'
import type { Id } from '@/utils/types'

/** One entry of a vote campaign. */
export interface VoteApplication {
  applicationId: Id
  activityId: Id
  /** Rank. */
  sn: number
  subjectName: string
  coverImg: string
  applicationNo: string
  voteNum: number
}

export interface VotePage {
  list: VoteApplication[]
  pagination: { current: number; pageSize: number }
}

interface VoteQuery extends Record<string, unknown> {
  /** Several joined by "," for the total ranking. */
  rewardId: Id
  keyword?: string
  current: number
}

export const voteApplicationGetAllList = postJson('v3/school/front/voteApplication/getAllList')<VoteQuery, VotePage>

export const voteApplicationGetList = post('v3/school/front/voteApplication/getList')<VoteQuery, VotePage>

export const voteApplicationAddVisitLog = postJson('v3/school/front/voteApplication/addVisitLog')<
  Record<string, unknown>
>
