import { memberNote } from './memberNotes'
import { isOk, type Answer } from './request'
import type { Id } from './types'

/**
 * A zone's request ids: one per action and target, the same for every attempt until one succeeds, so that the backend
 * does the work once. They are kept for the member under `prefix`; `make` gives a new one the zone's form.
 *
 *     withRequestId('wc_apply', jobId, (requestId) => apply({ jobId, requestId }))
 */
export function requestIds(prefix: string, make: (scope: string, target: Id) => string) {
  const orNew = (target: Id) => (target === '' ? 'new' : target)
  const noteOf = (scope: string, target: Id) => memberNote<string>(`${prefix}${scope}_${orNew(target)}`)

  function genRequestId(scope: string, target: Id = '') {
    const note = noteOf(scope, target)
    const id = note.get() || make(scope, orNew(target))
    note.set(id)
    return id
  }

  const clearRequestId = (scope: string, target: Id = '') => noteOf(scope, target).set(undefined)

  /** Answers as the call does. `isDone` is for an action that a mere success does not finish. */
  async function withRequestId<Data>(
    scope: string,
    target: Id,
    send: (requestId: string) => Promise<Answer<Data>>,
    isDone: (answer: Answer<Data>) => boolean = () => true,
  ) {
    const note = noteOf(scope, target)
    const answer = await send(genRequestId(scope, target))
    if (isOk(answer) && isDone(answer)) note.set(undefined)
    return answer
  }

  return { genRequestId, clearRequestId, withRequestId }
}
