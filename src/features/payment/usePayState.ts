import type { PayInfo } from '@/api/business/front/orderPay'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { dataOf, isRefusal, Refusal, sayNothing, type Answer } from '@/utils/request'
import { isOver, refusalsInARow } from './rules'

const POLL_MS = 1000
/** An answer that takes longer no longer holds up the next question. */
const PATIENCE_MS = 5000
interface Hearers {
  /** Asks for the pay information of what is being paid. */
  ask: () => Promise<Answer<PayInfo>>
  /** It was paid, or closed. */
  onOver: (refusal: Refusal) => Promise<void>
  /** Not paid, by the newest answer. */
  onUnpaid: (info: PayInfo, askedAt: number) => void
  /** Refused again and again. */
  onRefused: (failure: unknown) => void
}

/** Asks the backend how a payment stands: once, or again and again while one is under way. */
export function usePayState({ ask, onOver, onUnpaid, onRefused }: Hearers) {
  const page = usePage()
  let questions = 0
  let answered = 0
  let told = ''
  const isRefused = refusalsInARow()
  let stop = () => {}

  /** Rejects when the answer says neither "over" nor "due". */
  async function getPayInfo() {
    const question = ++questions
    const askedAt = Date.now()
    try {
      const info = await dataOf(ask())
      isRefused()
      if (page.closed || question < answered) return
      answered = question
      onUnpaid(info, askedAt)
    } catch (failure) {
      if (!isOver(failure)) throw failure
      await onOver(failure)
    }
  }

  /** The asking goes on after a refusal; the buyer reads its text once. */
  function tellOnce(failure: unknown) {
    if (isRefused(failure)) onRefused(failure)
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
