import { ref } from 'vue'
import {
  adLotteryBrowseEnd,
  adLotteryBrowseHeartbeat,
  adLotteryBrowseStart,
  adLotteryDetail,
  adLotteryInvolved,
  type AdDetail,
} from '@/api/promotion/front/adLottery'
import { usePage } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, Refusal, reportFailure, reportRefusal, sayNothing, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { DAILY_LIMITS, detailState, lagsBehind } from './rules'

const HEARTBEAT_MS = 30_000

/** Reports how long the ad's page stays open. Each reload starts a new session, and only the last one is ended. */
function useBrowse(adLotteryId: Id) {
  const page = usePage()
  let sessionToken = ''
  let stopHeartbeat: (() => void) | undefined
  const stopBrowse = () => void adLotteryBrowseEnd({ sessionToken }).catch(sayNothing)
  page.on('unload', stopBrowse)

  return async function startBrowse(storeId: Id) {
    const session = await dataOf(adLotteryBrowseStart({ adLotteryId, storeId })).catch(sayNothing)
    if (!session) return
    sessionToken = session.sessionToken
    if (page.closed) return stopBrowse()
    stopHeartbeat?.()
    stopHeartbeat = page.interval(() => void adLotteryBrowseHeartbeat({ sessionToken }).catch(sayNothing), HEARTBEAT_MS)
  }
}

interface Options {
  onLoad(ad: AdDetail): void
  onJoined(answer: Answer): void
  /** Time between joining and the reload. */
  pauseMs: number
}

/** Loads an ad or a red packet, reloads it at its start and end, reports the visit and lets the member join. */
export function useAdLottery({ onLoad, onJoined, pauseMs }: Options) {
  const page = usePage()
  const id = page.query.id ?? ''
  const startBrowse = useBrowse(id)
  /** Whether the running reload was started by the timer. Its failures are not shown. */
  let isClock = false
  const report = (failure: unknown) => (page.isTop && !isClock ? reportRefusal : sayNothing)(failure)
  /** The text of the notice popup. */
  const notice = ref('')

  const detail = useLoad(() => dataOf(adLotteryDetail({ id })), {
    onShow: true,
    report,
    onLoad(ad) {
      page.timeout(() => void startBrowse(ad.storeId), 100)
      onLoad(ad)
    },
  })

  // Wait for the running load: a reload would cancel it, and with a slow backend none would ever finish.
  page.interval(() => {
    const ad = detail.data
    if (!ad || !detailState(ad).timed || detail.loading || !lagsBehind(ad, serverNow())) return
    isClock = true
    void detail.reload().finally(() => (isClock = false))
  }, 1000)

  const join = useSubmit(
    async () => {
      onJoined(await page.wait(accepted(adLotteryInvolved({ adLotteryId: id }))))
      await new Promise<void>((done) => page.timeout(done, pauseMs))
      await detail.reload()
    },
    {
      report(failure) {
        if (failure instanceof Refusal && DAILY_LIMITS.includes(failure.message)) notice.value = failure.message
        else reportFailure(failure)
      },
    },
  )

  return { id, detail, notice, join, report }
}
