import type { Load } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, isOutcomeUnknown, isRefusal, Refusal, type Answer, type Report } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { failsWith, malformed } from './client'

/** `failsWith` with the usual message for network failures. */
export const fails = (refused: string) => failsWith(refused, '网络异常')

/** Returns an id from the page's address, or 0 if it is missing or invalid. */
export const usableId = (text = '') => (/^[1-9]\d*$/.test(text) ? Number(text) : 0)

/** Returns the parameters of a request about an order. Throws if the order id is missing. */
export const ofOrder = (orderId: number) => (orderId ? { orderId } : malformed('缺少订单参数'))

/** Returns the code of a refusal, which is in `code` or in `state`. */
export const codeOf = (failure: unknown): number | string | undefined =>
  failure instanceof Refusal ? failure.answer?.code || failure.answer?.state : undefined

/**
 * Waits for the response to a step. If it was lost, reloads the record: if `seen()` has changed, the step was done, and
 * the result is undefined.
 */
export async function outcomeOf<Result>(step: Promise<Result>, record: Load, seen: () => unknown) {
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
 * Reloads the record before a step. Throws if `shown()` has changed, because the member must see that first.
 * `isDoubted`: an earlier request may have arrived, so the record must load.
 */
export async function ensureUpToDate(record: Load, shown: () => unknown, isDoubted = false) {
  const before = shown()
  await record.reload()
  // A record that was always refused has never been shown, so nothing can have changed.
  if (record.failed && (record.data !== undefined || isDoubted || !isRefusal(record.failure))) throw record.failure
  if (shown() !== before) malformed('记录已更新，请查看后再提交')
}

/** Like `outcomeOf`, for a step that must not happen twice, such as a price offer. Reloads the record first. */
export async function sendOnce<Data>(
  action: string,
  target: Id,
  send: () => Promise<Answer<Data>>,
  record: Load,
  seen: () => unknown,
  shown = seen,
) {
  const sending = duplicateGuard(action, target)
  await ensureUpToDate(record, shown, sending.unknown)
  const answer = await outcomeOf(
    sending.send(() => accepted(send())),
    record,
    seen,
  )
  sending.forget()
  return answer
}

/** A submit that asks for confirmation first. It ignores second taps from the start, but looks busy only afterwards. */
export function useConfirmedSubmit<Args extends unknown[]>(
  ask: (...args: Args) => boolean | Promise<boolean>,
  act: (...args: Args) => Promise<unknown>,
  report: Report,
) {
  const send = useSubmit(act, { report })
  const both = useSubmit(async (...args: Args) => !send.busy.value && (await ask(...args)) && send(...args))
  return Object.assign((...args: Args) => both(...args), { busy: send.busy })
}
