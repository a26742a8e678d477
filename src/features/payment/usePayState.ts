import type { PayInfo } from '@/api/business/front/orderPay'
import { usePage } from '@/platform/page'
import type { Answer } from '@/utils/request'

const POLL_MS = 1000
/** An answer that takes longer no longer holds up the next question. */
const PATIENCE_MS = 5000
export const ALREADY_PAID = 267

/** A lost answer, or that of a server in trouble, tells nothing about the money; neither does "already paid" alone. */
export const isClear = (answer: Answer | undefined) => {
  const state = answer?.state ?? answer?.code ?? 0
  return state > 0 && state < 500 && state !== ALREADY_PAID
}

interface Hearers {
  /** Asks for the pay information of what is being paid. */
  ask: () => Promise<Answer<PayInfo>>
  onPaid: () => void
  /** Not paid, by the newest clear answer; `question` counts the questions in the order of asking. */
  onUnpaid: (answer: Answer<PayInfo>, question: number) => void
}

/** Asks the backend how a payment stands: once, or again and again while one is under way. */
export function usePayState({ ask, onPaid, onUnpaid }: Hearers) {
  const page = usePage()
  let questions = 0
  let answered = 0
  let stop = () => {}

  async function getPayInfo() {
    const question = ++questions
    const answer = await ask()
    if (page.closed) return answer
    if (answer?.state === ALREADY_PAID) onPaid()
    else if (isClear(answer) && question > answered) {
      answered = question
      onUnpaid(answer, question)
    }
    return answer
  }

  const askQuietly = () =>
    getPayInfo().then(
      () => {},
      () => {},
    )

  function start() {
    stop()
    let waitUntil = 0
    stop = page.interval(() => {
      if (Date.now() < waitUntil) return
      waitUntil = Date.now() + PATIENCE_MS
      void askQuietly().then(() => (waitUntil = 0))
    }, POLL_MS)
  }

  return { getPayInfo, askQuietly, start, stop: () => stop(), lastQuestion: () => questions }
}
