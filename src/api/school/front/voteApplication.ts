import { get, post, postJson } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type { VoteField, VoteReward } from './voteActivity'

/** Entry in the list of a vote campaign. */
export interface VoteApplication {
  applicationId: Id
  activityId: Id
  /** Rank of the entry. */
  sn: number
  subjectName: string
  coverImg: string
  /** First picture of the entry; shown if `coverImg` is missing. */
  signImg?: string
  applicationNo: string
  voteNum: number
}

export interface VotePage {
  list: VoteApplication[]
  pagination: { current: number; pageSize: number }
}

interface VoteQuery extends Record<string, unknown> {
  activityId?: Id
  /** Id of the award. For the total ranking, the ids of several awards, joined by ",". */
  rewardId: Id
  keyword?: string
  current: number
}

export const voteApplicationGetAllList = postJson('v3/school/front/voteApplication/getAllList')<VoteQuery, VotePage>

export const voteApplicationGetList = post('v3/school/front/voteApplication/getList')<VoteQuery, VotePage>

export interface Visitor {
  phone?: string
  uid?: Id
  userName?: string
  userNickname?: string
}

export const voteApplicationAddVisitLog = postJson('v3/school/front/voteApplication/addVisitLog')<
  Visitor & { activityId: Id; applicationId?: Id }
>

/** Picture of an entry; a tap opens `url`. */
export interface WorkPicture {
  img: string
  url?: string | null
}

export interface EntryDetail {
  subjectName: string
  applicationNo: string
  /** 1: members can vote for the entry. */
  state: number
  signVideo?: string | null
  coverImg?: string | null
  signImgList?: WorkPicture[] | null
  /** 1: each award shows the name of the candidate for whom members vote. */
  isShowReward: number
  /** 1: awards that the member can still vote for are selected at first. */
  isAllReward: number
  fieldList?: { fieldName: string; fieldType: number; applicationContent?: string | null }[] | null
}

export const voteApplicationGetApplicationDetail = get('v3/school/front/voteApplication/getApplicationDetail')<
  { applicationId: Id },
  EntryDetail
>

export interface EntryAward {
  rewardId: Id
  rewardName: string
  candidateId: Id
  candidateName: string
  voteNum?: number
  myLeftVoteNum: number
}

export interface VoteInfo {
  rankNum: number
  voteNum: number
  /** Number of votes that the entry needs to reach the entry above it in the ranking. */
  voteDifference?: number
  rewardList?: EntryAward[] | null
}

export const voteApplicationGetVoteInfo = get('v3/school/front/voteApplication/getVoteInfo')<
  { applicationId: Id; phone?: string },
  VoteInfo
>

export type FieldEntry = Omit<VoteField, 'id'> & { fieldId: Id; applicationContent: string; applicationText?: string }
export type AwardEntry = Omit<VoteReward, 'id'> & { rewardId: Id; rewardContent: string }

export interface ApplicationSignBody extends Pick<Visitor, 'uid' | 'phone'> {
  activityId: Id
  fieldList: FieldEntry[]
  rewardList: AwardEntry[]
  subjectName?: string
  subjectDesc?: string
  signImgList?: WorkPicture[]
  signVideo?: string
  coverImg?: string
  /** Set if the member changes an application. `submitType`: 2 after a rejection, otherwise 1. */
  applicationId?: Id
  submitType?: Id
}

export const voteApplicationSign = postJson('v3/school/front/voteApplication/sign')<
  ApplicationSignBody,
  { applicationId: Id }
>

export interface ApplicationRow {
  id: Id
  /** 1 waiting, 2 passed, 3 rejected. */
  applyState: number
  downReason?: string | null
  subjectName: string
  createTime: string
}

export const voteApplicationApplicationList = get('v3/school/front/voteApplication/applicationList')<
  { activityId: Id; uid?: Id; current: number },
  Listing<ApplicationRow>
>

export interface FiledApplication extends Pick<ApplicationRow, 'applyState' | 'downReason'> {
  auditRemark?: string | null
  fieldList?: FieldEntry[] | null
  rewardList?: AwardEntry[] | null
  activityVO?: { rewardList?: VoteReward[] | null } | null
  signImgList?: (WorkPicture | string)[] | null
  signVideo?: string | null
  coverImg?: string | null
}

export const voteApplicationGetUserApplication = get('v3/school/front/voteApplication/getUserApplication')<
  { activityId: Id; applicationId: Id; uid?: Id },
  FiledApplication
>
