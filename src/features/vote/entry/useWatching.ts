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

/** Tracks how much of an entry's video was watched, and reports it if the campaign requires watching. */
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
  /** Reports that enough was watched. Without this report the backend accepts no vote. */
  function reportWatched() {
    const { requiredSeconds } = watching
    const send = async () => {
      const answer = await report(requiredSeconds)
      return answer && accepted(answer)
    }
    retryUntilAnswered(page, () => (watched = send())).catch(sayNothing)
  }

  // After a login, the time that was watched as a guest counts for the member.
  watch(storedMemberId, () => watching.isLookSeconds && reportWatched())

  return {
    /** Returns a message if the member has not watched enough of the video to vote. */
    tip: () => watchTip(watching),
    /** Waits for the running report. A lost one is repeated once; the vote goes on even if that fails. */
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
