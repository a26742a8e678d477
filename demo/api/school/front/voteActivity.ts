/*
 * Shows a vote campaign to visitors, as a front page with its figures and as the details needed
 * for signing up. The front page also tells whether the visitor has already signed up.
 */
import type * as calls from '@/api/school/front/voteActivity'
import { applicationsOf, campaignOf, figuresOf } from '../../../areas/vote/votes'
import type { Answers } from '../../../core'

export default {
  'GET v3/school/front/voteActivity/index': ({ world, data, guest }) => {
    const campaign = campaignOf(world, data.activityId)
    const own = applicationsOf(world, campaign, guest()?.memberId)
    // The awards are sent as voteRewardList instead, and the sign-up fields are left to getDetail.
    const { fieldList: _, rewardList, ...shown } = campaign
    return {
      ...shown,
      ...figuresOf(world, campaign),
      signState: own.length ? 1 : 0,
      voteRewardList: rewardList,
      downApplicationList: own
        .filter(({ downReason }) => downReason)
        .map(({ subjectName, downReason }) => ({ subjectName, downReason })),
    }
  },
  'GET v3/school/front/voteActivity/getDetail': ({ world, data }) => {
    const { id, signStartTime, signEndTime, signLimit, videoRequirement, imgRequirement, fieldList, rewardList } =
      campaignOf(world, data.activityId)
    return { id, signStartTime, signEndTime, signLimit, videoRequirement, imgRequirement, fieldList, rewardList }
  },
} satisfies Answers<typeof calls>
