import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export interface VoteAd {
  advImageFullPath: string
  /** JSON of a decoration link. */
  data: string
}

export interface VoteActivity {
  activityName: string
  /** 1: the campaign no longer exists. */
  deleteState: number
  /** JSON of the banner's addresses. */
  activityImgValue: string
  activityRule: string
  /** The ads of the campaign page, and those of its entry pages. */
  subjectListImg?: VoteAd[] | null
  subjectDetailImg?: VoteAd[] | null
  voteNum: number
  voterNum: number
  subjectNum: number
  /** What `subjectNum` counts. */
  voteDataName: string
  signStartTime: string
  signEndTime: string
  voteStartTime: string
  voteEndTime: string
  /** 1: the member has applied. */
  signState: number
  voteRewardList?: { id: Id; rewardName: string }[] | null
  /** 1: one entry in a row. */
  arrangeWay: number
  /** The member's works that were taken down. */
  downApplicationList?: { subjectName: string; downReason: string }[] | null
  shareImg: string
  /** 1: a voter must have watched `votePlayTime` seconds of the entry's video. */
  isBrowseVote: number
  votePlayTime: number
}

export interface VoteField {
  fieldId?: Id
  id: Id
  activityId: Id
  fieldName: string
  /** 1 text, 2 long text, 3 choice, 4 number, 5 mobile, 6 link, 7 plain text, 8 picture. */
  fieldType: number
  /** 2: required. */
  fieldProperty: number
  /** Of a choice: JSON of its texts. */
  fieldContent?: string | null
  /** "subjectName" and "subjectDesc" make the answer the entry's name or description. */
  fieldRemark?: string | null
  showType?: number
}

export interface VoteReward {
  rewardId?: Id | null
  id: Id
  activityId: Id
  rewardName: string
  /** 1: the main award. */
  rewardType: number
  voteNum?: number
}

/** What a campaign asks of an applicant. */
export interface VoteActivityDetail {
  id: Id
  signStartTime?: string
  signEndTime?: string
  /** The most applications of one member. */
  signLimit?: number
  videoRequirement?: number | boolean
  imgRequirement?: number | boolean
  fieldList?: VoteField[] | null
  rewardList?: VoteReward[] | null
}

export const voteActivityIndex = get('v3/school/front/voteActivity/index')<{ activityId: Id; uid: Id }, VoteActivity>

export const voteActivityGetDetail = get('v3/school/front/voteActivity/getDetail')<
  { activityId: Id },
  VoteActivityDetail
>
