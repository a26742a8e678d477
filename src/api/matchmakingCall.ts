import { currentAddress, router } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { request, type Answer } from '@/utils/request'
import type { Asked } from './call'

const FAMILY = 'v3/zozorazor'
const CARRY_OVER = '/ly/inherit/confirm'
const GUARD_MS = 1000

/** Address of the page that the member was on. It is stored, but nothing reads it. */
export const RETURN_AFTER_ACTIVATE = memberStorage('ly_return_after_activate')

export const isNotRegistered = (answer: Answer | undefined) =>
  answer?.code === 200208 || answer?.state === 200208 || answer?.msg === '尚未注册vu账号'

let redirected = false

/** Redirects a member without a matchmaking account to the page that creates it, at most once per second. */
export function leadToOpening() {
  const path = router.pages.at(-1)?.path
  // If the member has left matchmaking before the response arrived, stay on the current page.
  if (redirected || !path?.startsWith('/ly/') || path === CARRY_OVER) return
  redirected = true
  storage.set(RETURN_AFTER_ACTIVATE, currentAddress())
  router.redirect(CARRY_OVER)
  setTimeout(() => (redirected = false), GUARD_MS)
}

/** Only `state` 200 means success in matchmaking. Removes a `code` of 200, which `isOk` would accept. */
function judgedByState<Data>(answer: Answer<Data>): Answer<Data> {
  if (Number(answer?.state) === 200) return { ...answer, state: 200 }
  return answer?.code === 200 ? { ...answer, code: undefined } : answer
}

interface Options {
  /** Members without an account are not redirected: the caller handles that case. */
  quiet?: boolean
  /** Adds the current time to the request, so that no cached response is used. */
  fresh?: boolean
  /** These fields are sent in the query string, and the body stays empty. */
  inAddress?: string[]
}

const transport =
  (method: string, body: 'form' | 'json') =>
  (path: string, { quiet, fresh, inAddress }: Options = {}) =>
  async <Sent, Data = unknown>(sent: Sent) => {
    const fields: Record<string, unknown> = { ...sent, ...(fresh && { _t: Date.now() }) }
    const query = inAddress?.map((name) => `${name}=${encodeURIComponent(String(fields[name] ?? ''))}`).join('&')
    const answer = await request<Data>({
      method,
      url: `${FAMILY}${path}${query ? `?${query}` : ''}`,
      data: query ? {} : fields,
      header: body === 'json' ? { 'Content-Type': 'application/json' } : undefined,
    })
    if (!quiet && isNotRegistered(answer)) leadToOpening()
    return judgedByState(answer)
  }

type Declare<Method extends string, Body extends 'form' | 'json'> = <Path extends string>(
  path: Path,
  options?: Options,
) => <Sent, Data = unknown>(sent: Sent) => Asked<`${Method} ${typeof FAMILY}${Path}`, Data, Body>

// Declare calls like the functions of `call.ts`. `FAMILY` is put in front of each path.
export const get: Declare<'GET', 'form'> = transport('GET', 'form')
export const post: Declare<'POST', 'form'> = transport('POST', 'form')
export const postJson: Declare<'POST', 'json'> = transport('POST', 'json')
export const putJson: Declare<'PUT', 'json'> = transport('PUT', 'json')
