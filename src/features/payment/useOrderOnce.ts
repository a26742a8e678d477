import { formatAddress, usePage } from '@/platform/page'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accessToken, dataOf, isOutcomeUnknown, mayHaveActed, Refusal, type Answer } from '@/utils/request'

const REMEMBERED_MS = 30 * 60 * 1000

/** Makes the backend's message the first part of a sentence: without its end mark, and short enough for a toast. */
const asClause = (message: string) => message.replace(/[\s，。！？；～,.!?;~]+$/, '').replace(/^([^]{80})[^]+/, '$1…')

/**
 * The one order of a confirmation page. That it went out, and then what `keep` makes of its `paySn`, outlive a reload
 * and an expired login: a page that opens with `kept` goes on to the cashier, one with `unknown` to the order list.
 * Both end when the buyer leaves the page; the same goods bought anew are another order.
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
    /** The backend has said that no order came of it. */
    forget: sent.forget,
    /** The backend gave a reason for the last submit, whose outcome is unknown. */
    hasReason: () => !!reason,
    /** Tells the buyer why the order may be missing, if the backend said so, and in which list to check. */
    lookIn: (list = '“我的订单”') => `${asClause(reason) || '网络不给力'}，请在${list}查看是否已下单`,

    /** Answers what is kept, or nothing when the order may or may not exist. A clear refusal is thrown. */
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
