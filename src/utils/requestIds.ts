import { hashOf } from './hashOf'
import { memberNote } from './memberNotes'
import { isOk, type Answer } from './request'
import type { Id } from './types'

/** How long a new record, such as a job, keeps its request id. Later, the same contents create a second record. */
const REMEMBERED_MS = 15 * 60 * 1000

interface Sent {
  id: string
  body: string
  until: number
}

/**
 * Makes request ids, so that the backend acts only once on a repeated request. The same contents keep their id until
 * they succeed; other contents get a new one. `make` creates an id, which is stored for the member under `prefix`.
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
    // An action on an existing record keeps its id until it succeeds.
    note.set([...before, { id, body, until: target === '' ? Date.now() + REMEMBERED_MS : Number.MAX_SAFE_INTEGER }])
    return id
  }

  /** Whether these contents already have an id, so that sending them would repeat a request. */
  const isRemembered = (scope: string, target: Id, sent: unknown) =>
    sentOf(noteOf(scope, target)).some(({ body }) => body === hashOf(sent))

  /** Call it once the outcome is known: the same contents get a new id from now on. */
  const clearRequestId = (scope: string, target: Id = '') => noteOf(scope, target).set(undefined)

  /** Sends a request with its id and returns the response. `isDone`: whether a success has also finished the action. */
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
