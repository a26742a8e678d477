/*
 * Fetches a campaign and keeps the last one in storage, where the application pages find its
 * sign-up period.
 */
import { voteActivityIndex, type VoteActivityDetail } from '@/api/school/front/voteActivity'
import { storage } from '@/platform/storage'
import { serverNow } from '@/platform/serverTime'
import { session } from '@/store/session'
import { dataOf } from '@/utils/request'
import type { Id } from '@/utils/types'
import { campaignOf, type Campaign } from './rules'

const KEY = 'VOTE_ACTIVITY_CONFIG_DATA'

/** Returns the application period of the form, or else of the campaign that was loaded last. */
export function signUpTimes(form?: VoteActivityDetail) {
  const campaign = storage.get<Partial<Campaign>>(KEY)
  // Start and end fall back separately: a form with only a start time takes its end time from the
  // stored campaign. Both can be undefined if nothing is stored.
  return {
    signStartTime: form?.signStartTime || campaign?.signStartTime,
    signEndTime: form?.signEndTime || campaign?.signEndTime,
  }
}
export const keepCampaign = (campaign: Campaign | undefined) => storage.set(KEY, campaign)

export async function fetchCampaign(activityId: Id) {
  const uid = session.member?.memberId ?? ''
  return campaignOf(await dataOf(voteActivityIndex({ activityId, uid })), serverNow())
}
