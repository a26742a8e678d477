/*
 * Wraps the vote campaign endpoints in functions that hand the caller's data unchanged to a
 * request helper, with the path fixed in each. The type argument only describes the expected
 * answer; nothing here checks it at run time. The two list calls share their types but not their
 * helper: `getAllList` goes through `postJson`, `getList` through `post`.
 */
import { get, post, postJson } from '@/utils/request'

type Id = number | string

export interface VoteSummary {
  subjectNum: number
  voteNum: number
  voterNum: number
  voteRewardDecoList: { rewardId: Id; rewardName: string }[] | null
}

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

/**
 * The index signature admits undeclared keys such as `activityId`, so the type check won't report
 * a misspelled `keyword` either.
 */
interface VoteQuery extends Record<string, unknown> {
  /** Several joined by "," for the total ranking. */
  rewardId: Id
  keyword?: string
  current: number
}

interface VoteEntry extends Record<string, unknown> {
  voteApplicationId: Id
  voteActivityId: Id
}

export const voteDecoIndex = (data: { decoId?: Id; rewardIds: Id }) =>
  post<VoteSummary>('v3/school/front/voteDeco/index', data)
export const voteApplicationGetAllList = (data: VoteQuery) =>
  postJson<VotePage>('v3/school/front/voteApplication/getAllList', data)
export const voteApplicationGetList = (data: VoteQuery) =>
  post<VotePage>('v3/school/front/voteApplication/getList', data)
export const voteApplicationAddVisitLog = (data: Record<string, unknown>) =>
  postJson('v3/school/front/voteApplication/addVisitLog', data)
export const shareWechat = (data: VoteEntry) =>
  get<{ title: string; subtitle: string; image: string }>('v3/school/front/share/wechat', data)
export const sharePoster = (data: VoteEntry & { shareUrl: string; source: string }) =>
  get<{ fileUrl: string }>('v3/school/front/share/poster', data)
