import { voteActivityIndex } from '@/api/school/front/voteActivity'
import { storage } from '@/platform/storage'
import { serverNow } from '@/platform/serverTime'
import { session } from '@/store/session'
import { dataOf } from '@/utils/request'
import type { Id } from '@/utils/types'
import { campaignOf, type Campaign } from './rules'

const KEY = 'VOTE_ACTIVITY_CONFIG_DATA'

/** The application pages read their times from the campaign that was loaded last. */
export const storedCampaign = () => storage.get<Partial<Campaign>>(KEY) ?? {}
export const keepCampaign = (campaign: Campaign | undefined) => storage.set(KEY, campaign)

export async function fetchCampaign(activityId: Id) {
  const uid = session.member?.memberId ?? ''
  return campaignOf(await dataOf(voteActivityIndex({ activityId, uid })), serverNow())
}
