import type { PayInfo } from '@/api/business/front/orderPay'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { dataOf, isRefusal, Refusal, sayNothing, type Answer } from '@/utils/request'
import { isPaidOrClosed, refusalsInARow } from './rules'

const POLL_MS = 1000
/** After this time the next request is sent, even if the previous one still has no response. */
const PATIENCE_MS = 5000
interface Hearers {
  /** Loads the pay information of this payment. */
  ask: () => Promise<Answer<PayInfo>>
  /** Runs when the order was paid or closed. */
  onOver: (refusal: Refusal) => Promise<void>
  /** Runs when the newest response says that nothing was paid yet. */
  onUnpaid: (info: PayInfo, askedAt: number) => void
  /** Runs after several refusals in a row. */
  onRefused: (failure: unknown) => void
}

/** Asks the backend for the state of a payment: once, or every second while a payment is running. */
export function usePayState({ ask, onOver, onUnpaid, onRefused }: Hearers) {
  const page = usePage()
  let questions = 0
  let answered = 0
  let told = ''
  const trackRefusals = refusalsInARow()
  let stop = () => {}

  /** Rejects if the response does not say whether the order still has to be paid. */
  async function getPayInfo() {
    const question = ++questions
    const askedAt = Date.now()
    try {
      const info = await dataOf(ask())
      trackRefusals()
      if (page.closed || question < answered) return
      answered = question
      onUnpaid(info, askedAt)
    } catch (failure) {
      if (!isPaidOrClosed(failure)) throw failure
      await onOver(failure)
    }
  }

  /** Shows a refusal as a toast, but the same text only once, because the requests go on. */
  function tellOnce(failure: unknown) {
    if (trackRefusals(failure)) onRefused(failure)
    if (!isRefusal(failure) || page.closed || failure.message === told) return sayNothing(failure)
    toast((told = failure.message))
  }
  const askQuietly = () => getPayInfo().catch(tellOnce)

  function start() {
    stop()
    let waitUntil = 0
    stop = page.interval(() => {
      if (Date.now() < waitUntil) return
      waitUntil = Date.now() + PATIENCE_MS
      void askQuietly().then(() => (waitUntil = 0))
    }, POLL_MS)
  }

  return { getPayInfo, askQuietly, start, stop: () => stop() }
}
