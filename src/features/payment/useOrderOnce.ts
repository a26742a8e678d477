import { formatAddress, usePage } from '@/platform/page'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accessToken, dataOf, isOutcomeUnknown, mayHaveActed, Refusal, type Answer } from '@/utils/request'

const REMEMBERED_MS = 30 * 60 * 1000

/** Makes the backend's message the first part of a sentence: without its end mark, and short enough for a toast. */
const asClause = (message: string) => message.replace(/[\s，。！？；～,.!?;~]+$/, '').replace(/^([^]{80})[^]+/, '$1…')

/**
 * Submits the order of a confirmation page only once. The result survives a reload and an expired login: a page that
 * opens with `kept` goes on to the cashier, a page with `unknown` opens the order list. The result is forgotten when
 * the buyer leaves the page, so that the same goods can be bought again.
 */
export function useOrderOnce<Kept>() {
  const page = usePage()
  const sent = duplicateGuard<Kept>('order', formatAddress(page), {
    question: '上次下单的结果尚未确认，可能已经成功。请先到“我的订单”查看，避免重复下单。',
    forMs: REMEMBERED_MS,
    keeps: true,
  })
  let isLeft = false
  page.on('unload', () => {
    isLeft = !!accessToken()
    if (isLeft) sent.forget()
  })

  /** The backend's message about the last submit, such as "库存不足", if the order may exist all the same. */
  let reason = ''

  async function paySnOf(answering: Promise<Answer<{ paySn?: string }>>) {
    reason = ''
    const made = await dataOf(answering).catch((failure) => {
      if (!mayHaveActed(failure)) throw failure
      if (failure instanceof Refusal) reason = failure.message
    })
    if (!made?.paySn) throw new Refusal(undefined)
    return made.paySn
  }

  return {
    kept: sent.kept,
    unknown: sent.unknown,
    /** Forgets the submit, after the backend has said that no order was created. */
    forget: sent.forget,
    /** Whether the outcome of the last submit is unknown, but the backend gave a reason, such as a wrong password. */
    hasReason: () => !!reason,
    /** Returns a message for the buyer: the backend's reason, if any, and in which list to check for the order. */
    lookIn: (list = '“我的订单”') => `${asClause(reason) || '网络不给力'}，请在${list}查看是否已下单`,

    /** Returns the result of `keep`, or undefined if the outcome is unknown. Throws if the backend clearly refuses. */
    async submit(call: () => Promise<Answer<{ paySn?: string }>>, keep: (paySn: string) => Kept) {
      try {
        return await sent.send(async () => keep(await paySnOf(call())))
      } catch (failure) {
        if (!isOutcomeUnknown(failure)) throw failure
      } finally {
        if (isLeft) sent.forget()
      }
    },
  }
}
