import { request, type Answer, type RequestOptions } from '@/utils/request'

/** Fields that exist only for the type check. They connect a call with its handler in the demo backend. */
export interface Tie<Route extends string, Body extends 'form' | 'json' = 'form'> {
  readonly route?: Route
  readonly body?: Body
}

export type Asked<Route extends string, Data, Body extends 'form' | 'json' = 'form'> = Promise<Answer<Data>> &
  Tie<Route, Body>

interface Options extends Pick<RequestOptions, 'header' | 'responseType'> {
  /** Fields that are sent in the query string although the request has a body. */
  inAddress?: string[]
}

function send<Data>(method: string, path: string, sent: unknown, { inAddress, ...options }: Options = {}) {
  if (!inAddress) return request<Data>({ ...options, method, url: path, data: sent as object })
  const data: Record<string, unknown> = { ...(sent as object) }
  const query = new URLSearchParams()
  for (const name of inAddress) {
    if (data[name] !== undefined && data[name] !== null) query.set(name, String(data[name]))
    delete data[name]
  }
  return request<Data>({ ...options, method, url: `${path}?${query}`, data })
}

const JSON_BODY = { header: { 'Content-Type': 'application/json' } }

/** Declares a call: `get('v3/…')<Sent, Data>`. `Sent` is the type of its parameters, or `void` if it has none. */
/* @__NO_SIDE_EFFECTS__ */
export function get<Path extends string>(path: Path, options?: Options) {
  return <Sent, Data = unknown>(sent: Sent): Asked<`GET ${Path}`, Data> => send('GET', path, sent, options)
}

/* @__NO_SIDE_EFFECTS__ */
export function post<Path extends string>(path: Path, options?: Options) {
  return <Sent, Data = unknown>(sent: Sent): Asked<`POST ${Path}`, Data> => send('POST', path, sent, options)
}

/* @__NO_SIDE_EFFECTS__ */
export function postJson<Path extends string>(path: Path, options?: Options) {
  return <Sent, Data = unknown>(sent: Sent): Asked<`POST ${Path}`, Data, 'json'> =>
    send('POST', path, sent, { ...JSON_BODY, ...options })
}

/** Declares a call that loads a file as bytes. If the backend refuses, the bytes are its JSON response. */
/* @__NO_SIDE_EFFECTS__ */
export function getBytes<Path extends string>(path: Path) {
  return <Sent>(sent: Sent) =>
    send('GET', path, sent, { responseType: 'arraybuffer' }) as Promise<unknown> as Promise<ArrayBuffer> &
      Tie<`GET ${Path}`>
}
