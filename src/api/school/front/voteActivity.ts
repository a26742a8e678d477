import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export interface VoteAd {
  advImageFullPath: string
  /** JSON of the link that a tap opens. */
  data: string
}

export interface VoteActivity {
  activityName: string
  /** 1: the campaign has been deleted. */
  deleteState: number
  /** JSON list of the banner's picture URLs. */
  activityImgValue: string
  activityRule: string
  /** Ads on the campaign page, and ads on the pages of its entries. */
  subjectListImg?: VoteAd[] | null
  subjectDetailImg?: VoteAd[] | null
  voteNum: number
  voterNum: number
  subjectNum: number
  /** Label for the number `subjectNum`, such as "参选作品". */
  voteDataName: string
  signStartTime: string
  signEndTime: string
  voteStartTime: string
  voteEndTime: string
  /** 1: the member has applied to take part in the campaign. */
  signState: number
  voteRewardList?: { id: Id; rewardName: string }[] | null
  /** 1: the entry list shows one entry per row. */
  arrangeWay: number
  /** The member's entries that were taken down. */
  downApplicationList?: { subjectName: string; downReason: string }[] | null
  shareImg: string
  /** 1: members must watch `votePlayTime` seconds of the entry's video before they can vote. */
  isBrowseVote: number
  votePlayTime: number
}

export interface VoteField {
  fieldId?: Id
  id: Id
  activityId: Id
  fieldName: string
  /** 1 and 7 text, 2 long text, 3 choice, 4 number, 5 mobile, 6 link, 8 picture. */
  fieldType: number
  /** 2: required. */
  fieldProperty: number
  /** JSON list of the choices, for a field of type 3. */
  fieldContent?: string | null
  /** "subjectName" or "subjectDesc": the applicant's input becomes the entry's name or description. */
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

/** Application form of a vote campaign. */
export interface VoteActivityDetail {
  id: Id
  signStartTime?: string
  signEndTime?: string
  /** Maximum number of applications per member. */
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
