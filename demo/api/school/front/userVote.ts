/*
 * Records votes for an entry and reports of how long its video was watched. The two are linked:
 * browseVideo adds to world.voteWatchReports, and addNew looks there when the campaign demands
 * watching before voting.
 */
import { createHash } from 'node:crypto'
import type * as calls from '@/api/school/front/userVote'
import { VOTE_SIGN_KEY as KEY } from '../../../areas/vote/key'
import { applicationOf, campaignOf, isLive, mustBeOpen, REFUSED, votesLeft } from '../../../areas/vote/votes'
import { refuse, sameId, say, type Answers } from '../../../core'

export default {
  'POST v3/school/front/userVote/addNew': ({ world, data, member }) => {
    const { memberId } = member()
    const entry = applicationOf(world, data.applicationId)
    const campaign = campaignOf(world, entry.activityId)
    mustBeOpen(campaign, '投票')
    if (!isLive(entry)) refuse(REFUSED, '该作品暂不能投票')
    // A single report must reach votePlayTime; shorter ones are not added up. With a votePlayTime
    // of 30, two reports of 20 do not count.
    const hasWatched = world.voteWatchReports.some(
      (one) =>
        one.memberId === memberId &&
        sameId(one.applicationId, entry.applicationId) &&
        one.browseTime >= campaign.votePlayTime,
    )
    if (campaign.isBrowseVote && entry.signVideo && !hasWatched) refuse(REFUSED, '请先观看视频')
    const chosen = entry.nominations.filter((one) =>
      data.rewardList?.some(({ rewardId }) => sameId(rewardId, one.rewardId)),
    )
    if (!chosen.length) refuse(REFUSED, '请选择奖项')
    // All chosen awards are tested before any vote is counted, so if one of two has no votes left,
    // neither gets one.
    if (chosen.some(({ rewardId }) => votesLeft(world, campaign, rewardId, memberId) <= 0))
      refuse(REFUSED, '该奖项的票已投完')
    for (const nomination of chosen) {
      nomination.voteNum++
      world.voteBallots.push({ memberId, activityId: campaign.id, rewardId: nomination.rewardId })
    }
    return say('投票成功')
  },
  'GET v3/school/front/userVote/browseVideo': ({ world, data }) => {
    const { applicationId, browseTime, memberId, timestamp, sign } = data
    // The digest depends on this exact order of names and values, with the key at both ends, so
    // the sender must build the same string.
    const signed = `${KEY}applicationId${applicationId}browseTime${browseTime}memberId${memberId}timestamp${timestamp}${KEY}`
    if (sign !== createHash('md5').update(signed).digest('hex')) refuse(REFUSED, '签名错误')
    world.voteWatchReports.push({
      memberId: Number(memberId),
      applicationId: Number(applicationId),
      browseTime: Number(browseTime),
    })
  },
} satisfies Answers<typeof calls>
