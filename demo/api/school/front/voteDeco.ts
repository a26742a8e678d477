/*
 * Provides the figures and award names for a vote block on a decorated page. The campaign is found
 * through the award ids, and only the awards asked for are returned.
 */
import type * as calls from '@/api/school/front/voteDeco'
import { campaignByAwards, figuresOf } from '../../../areas/vote/votes'
import { ids, type Answers } from '../../../core'

export default {
  'POST v3/school/front/voteDeco/index': ({ world, data }) => {
    // These ids are text, hence the String(id) in the filter.
    const rewardIds = ids(data.rewardIds)
    const campaign = campaignByAwards(world, rewardIds)
    return {
      ...figuresOf(world, campaign),
      voteRewardDecoList: campaign.rewardList
        .filter(({ id }) => rewardIds.includes(String(id)))
        .map(({ id, rewardName }) => ({ rewardId: id, rewardName })),
    }
  },
} satisfies Answers<typeof calls>
