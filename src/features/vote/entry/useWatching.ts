import { watch } from 'vue'
import { userVoteBrowseVideo } from '@/api/school/front/userVote'
import type { VoteActivity } from '@/api/school/front/voteActivity'
import { appSettings } from '@/config/settings'
import { usePage } from '@/platform/page'
import { trueNow } from '@/platform/serverTime'
import { retryUntilAnswered } from '@/utils/answers'
import { accepted, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { storedMemberId } from '../visit'
import { secondsToReach, signOf, watchTip, type Watching } from './watchRule'

/** Follows the entry's player, and reports to the backend where the campaign has a watch rule. */
export function useWatching(applicationId: Id) {
  const page = usePage()
  const watching: Watching = { hasCheckPlay: false, requiredSeconds: 15, isLookSeconds: false }

  async function report(browseTime: number) {
    const memberId = storedMemberId()
    if (!watching.hasCheckPlay || !memberId) return
    const record = { applicationId, browseTime, timestamp: String(trueNow()), memberId }
    return userVoteBrowseVideo({ ...record, sign: signOf(record, appSettings.voteSignKey) })
  }
  const reportVideoPlay = useSubmit(report, { report: sayNothing })

  let watched: Promise<unknown> = Promise.resolve()
  /** The backend takes no vote without this one. */
  function reportWatched() {
    const { requiredSeconds } = watching
    const send = async () => {
      const answer = await report(requiredSeconds)
      return answer && accepted(answer)
    }
    retryUntilAnswered(page, () => (watched = send())).catch(sayNothing)
  }

  // What he has watched as a guest counts for the member.
  watch(storedMemberId, () => watching.isLookSeconds && reportWatched())

  return {
    /** What keeps the member from voting, if anything. */
    tip: () => watchTip(watching),
    /** Ends with the report under way. A lost one goes out once more, and then must not hold the vote. */
    reported: () => watched.catch(() => report(watching.requiredSeconds)).catch(sayNothing),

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
        reportWatched()
      },
    },
  }
}
