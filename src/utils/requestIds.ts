import { hashOf } from './hashOf'
import { memberNote } from './memberNotes'
import { isOk, type Answer } from './request'
import type { Id } from './types'

/** After this the same contents of something new, such as a job, are meant anew. */
const REMEMBERED_MS = 15 * 60 * 1000

interface Sent {
  id: string
  body: string
  until: number
}

/**
 * A zone's request ids: the same contents keep theirs until they succeed, so that the backend does the work once;
 * other contents are another request. They are kept for the member under `prefix`; `make` gives a new one the zone's form.
 *
 *     withRequestId('wc_apply', jobId, { jobId }, (requestId) => apply({ jobId, requestId }))
 */
export function requestIds(prefix: string, make: (scope: string, target: Id) => string) {
  const orNew = (target: Id) => (target === '' ? 'new' : target)
  const noteOf = (scope: string, target: Id) => memberNote<Sent[]>(`${prefix}${scope}_${orNew(target)}`)
  const sentOf = (note: ReturnType<typeof noteOf>) =>
    [note.get() ?? []].flat().filter(({ until }) => until > Date.now())

  function genRequestId(scope: string, target: Id, sent: unknown) {
    const note = noteOf(scope, target)
    const before = sentOf(note)
    const body = hashOf(sent)
    const same = before.find((one) => one.body === body)
    if (same) return same.id
    const id = make(scope, orNew(target))
    // What happens once to a record keeps its id until it has succeeded.
    note.set([...before, { id, body, until: target === '' ? Date.now() + REMEMBERED_MS : Number.MAX_SAFE_INTEGER }])
    return id
  }

  /** Whether the same contents would still be the same request. */
  const isRemembered = (scope: string, target: Id, sent: unknown) =>
    sentOf(noteOf(scope, target)).some(({ body }) => body === hashOf(sent))

  /** It is settled, or the page has seen how it ended: the same contents are a new request from now on. */
  const clearRequestId = (scope: string, target: Id = '') => noteOf(scope, target).set(undefined)

  /** Answers as the call does. `isDone` is for an action that a mere success does not finish. */
  async function withRequestId<Data>(
    scope: string,
    target: Id,
    sent: unknown,
    send: (requestId: string) => Promise<Answer<Data>>,
    isDone: (answer: Answer<Data>) => boolean = () => true,
  ) {
    const own = genRequestId(scope, target, sent)
    const answer = await send(own)
    if (!isOk(answer) || !isDone(answer)) return answer
    const note = noteOf(scope, target)
    const others = sentOf(note).filter(({ id }) => id !== own)
    note.set(others.length ? others : undefined)
    return answer
  }

  return { genRequestId, isRemembered, clearRequestId, withRequestId }
}
