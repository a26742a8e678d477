import type { Load } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, isOutcomeUnknown, isRefusal, Refusal, type Answer, type Report } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { failsWith, malformed } from './client'

/** The report of most steps of a deal. */
export const fails = (refused: string) => failsWith(refused, '网络异常')

/** An id from the address; 0 for none that can be used. */
export const usableId = (text = '') => (/^[1-9]\d*$/.test(text) ? Number(text) : 0)

/** The field of a call about an order. Without an order nothing is sent. */
export const ofOrder = (orderId: number) => (orderId ? { orderId } : malformed('缺少订单参数'))

/** What a refusal says in `code`, else in `state`. */
export const codeOf = (failure: unknown): number | string | undefined =>
  failure instanceof Refusal ? failure.answer?.code || failure.answer?.state : undefined

/**
 * The answer to a step. When it is lost, the record tells whether the step was taken: then what was `seen` of it has
 * changed, and there is a success without an answer.
 */
export async function taken<Result>(step: Promise<Result>, record: Load, seen: () => unknown) {
  const [isKnown, before] = [record.data !== undefined, seen()]
  try {
    return await step
  } catch (failure) {
    if (!isOutcomeUnknown(failure)) throw failure
    await record.reload()
    if (!isKnown || seen() === before) throw failure
  }
}

/**
 * The page may have stayed open while the other side acted, or a lost step arrived: the record is read anew, and where
 * what was `shown` of it has changed, the member decides again.
 */
export async function readAnew(record: Load, shown: () => unknown, isDoubted = false) {
  const before = shown()
  await record.reload()
  // One that is refused from the start has shown nothing that could have changed.
  if (record.failed && (record.data !== undefined || isDoubted || !isRefusal(record.failure))) throw record.failure
  if (shown() !== before) malformed('记录已更新，请查看后再提交')
}

/** `taken` for a step that must not go out twice, such as one of three offers: the record is read anew first. */
export async function takenOnce<Data>(
  action: string,
  target: Id,
  send: () => Promise<Answer<Data>>,
  record: Load,
  seen: () => unknown,
  shown = seen,
) {
  const sending = duplicateGuard(action, target)
  await readAnew(record, shown, sending.unknown)
  const answer = await taken(
    sending.send(() => accepted(send())),
    record,
    seen,
  )
  sending.forget()
  return answer
}

/** A submit behind a question. Second taps are ignored throughout, but it looks busy only once it is confirmed. */
export function useAsked<Args extends unknown[]>(
  ask: (...args: Args) => boolean | Promise<boolean>,
  act: (...args: Args) => Promise<unknown>,
  report: Report,
) {
  const send = useSubmit(act, { report })
  const both = useSubmit(async (...args: Args) => !send.busy.value && (await ask(...args)) && send(...args))
  return Object.assign((...args: Args) => both(...args), { busy: send.busy })
}
