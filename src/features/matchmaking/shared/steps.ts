import { Refusal, type Report } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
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
