import type { ShareTexts } from '@/api/school/front/share'
import { storage } from '@/platform/storage'
import type { Id } from '@/utils/types'

/** An entry of a vote campaign, or without `applicationId` the whole campaign. */
export interface Shared {
  activityId: Id
  applicationId?: Id
  /** Returns the texts to share. Without it, `VoteShare` loads them. */
  texts?: () => ShareTexts
}

export const pathOf = ({ activityId, applicationId }: Shared) =>
  applicationId
    ? `vote/details/index?activityId=${activityId}&applicationId=${applicationId}`
    : `vote/activity/index?activityId=${activityId}`

export const hostPlatform = () => storage.get('PAGE_SOURCE')?.platform ?? ''

/** Returns the path that is shared. Inside a host app, it also names that app. */
export const sharedPathOf = (shared: Shared, app = hostPlatform()) => pathOf(shared) + (app && `&app=${app}`)

export const idsOf = ({ activityId, applicationId = '' }: Shared) => ({
  voteApplicationId: applicationId,
  voteActivityId: activityId,
})
