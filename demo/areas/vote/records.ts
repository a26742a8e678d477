import type { VoteActivity, VoteField, VoteReward } from '@/api/school/front/voteActivity'
import type { WorkPicture } from '@/api/school/front/voteApplication'

type WorkedOut = 'voteNum' | 'voterNum' | 'subjectNum' | 'signState' | 'voteRewardList' | 'downApplicationList'

export interface Campaign extends Omit<VoteActivity, WorkedOut> {
  id: number
  signLimit: number
  videoRequirement: number
  imgRequirement: number
  /** Only the answers to fields of `showType` 1 are public. */
  fieldList: VoteField[]
  rewardList: VoteReward[]
  /** Votes that each member has for each award. */
  votesPerAward: number
  isAllReward: number
  /** Number of members who cast the seeded votes. */
  earlierVoters: number
}

interface Nomination {
  rewardId: number
  candidateId: number
  candidateName: string
  voteNum: number
}

export interface Application {
  applicationId: number
  activityId: number
  memberId: number
  applicationNo: string
  subjectName: string
  /** 1 waiting, 2 passed, 3 rejected. */
  applyState: number
  auditRemark: string
  downReason: string
  createTime: string
  /** Answers by field id. A link that begins with "/" leads to a page of this app. */
  answers: Record<string, string>
  nominations: Nomination[]
  signVideo: string
  coverImg: string
  signImgList: WorkPicture[]
}

declare module '../../world' {
  interface World {
    voteCampaigns: Campaign[]
    voteApplications: Application[]
    /** Votes cast by members. Seeded votes are only counted in `voteNum`. */
    voteBallots: { memberId: number; activityId: number; rewardId: number }[]
    voteWatchReports: { memberId: number; applicationId: number; browseTime: number }[]
  }
}
