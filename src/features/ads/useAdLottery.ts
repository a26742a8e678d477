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

/** Tells the shop how long the page stays open. Each start replaces the session; only the last one is ended. */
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
  /** From a join to the reload. */
  pauseMs: number
}

/** What the pages of an ad and of a red packet share: the record, its clock, the browse session and the join. */
export function useAdLottery({ onLoad, onJoined, pauseMs }: Options) {
  const page = usePage()
  const id = page.query.id ?? ''
  const startBrowse = useBrowse(id)
  /** The clock asks by itself, once a second. */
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

  // A reload voids the one before it, so a slow backend would never get through.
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
