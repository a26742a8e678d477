import { watch } from 'vue'
import { userVoteBrowseVideo } from '@/api/school/front/userVote'
import type { VoteActivity } from '@/api/school/front/voteActivity'
import { appSettings } from '@/config/settings'
import { serverNow } from '@/platform/serverTime'
import { sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { storedMemberId } from '../visit'
import { secondsToReach, signOf, watchTip, type Watching } from './watchRule'

/** Follows the entry's player, and reports to the backend where the campaign has a watch rule. */
export function useWatching(applicationId: Id) {
  const watching: Watching = { hasCheckPlay: false, requiredSeconds: 15, isLookSeconds: false }

  const reportVideoPlay = useSubmit(
    async (browseTime: number) => {
      const memberId = storedMemberId()
      if (!watching.hasCheckPlay || !memberId) return
      const report = { applicationId, browseTime, timestamp: String(serverNow()), memberId }
      await userVoteBrowseVideo({ ...report, sign: signOf(report, appSettings.voteSignKey) })
    },
    { report: sayNothing },
  )

  // What he has watched as a guest counts for the member.
  watch(storedMemberId, () => watching.isLookSeconds && reportVideoPlay(watching.requiredSeconds))

  return {
    /** What keeps the member from voting, if anything. */
    tip: () => watchTip(watching),

    takeRule({ isBrowseVote, votePlayTime }: Pick<VoteActivity, 'isBrowseVote' | 'votePlayTime'>) {
      watching.hasCheckPlay = isBrowseVote === 1
      if (watching.hasCheckPlay) watching.requiredSeconds = Number(votePlayTime) || 0
    },

    listeners: {
      duration: (seconds: number) => void (watching.videoAllTime = Math.floor(seconds)),
      play: () => reportVideoPlay(0),
      ended: () => reportVideoPlay(watching.videoAllTime ?? 0),
      time(seconds: number) {
        if (watching.isLookSeconds || Math.floor(seconds) < secondsToReach(watching)) return
        watching.isLookSeconds = true
        void reportVideoPlay(watching.requiredSeconds)
      },
    },
  }
}
