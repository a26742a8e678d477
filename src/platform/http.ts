import { noteServerTime } from './serverTime'
import { service } from './shell'

export interface HttpOptions {
  url: string
  method?: string
  /** Query parameters of a GET, otherwise the body: form fields, or JSON if the content type says so. */
  data?: object | string
  header?: Record<string, string>
  responseType?: 'json' | 'text' | 'arraybuffer'
  timeout?: number
}

export interface HttpAnswer<Data = unknown> {
  status: number
  data: Data
}

/** No response arrived: no network, a timeout, a refused or broken connection. */
export class TransportFailure extends Error {
  constructor(readonly errMsg: string) {
    super(errMsg)
    this.name = 'TransportFailure'
  }
}

declare global {
  interface Window {
    /** Responses that `scripts/startAhead.ts` has prefetched, by address. Undefined for a request that failed. */
    askedAhead?: Record<string, Promise<{ status: number; text: string } | undefined>>
    /** Resolves once all prefetched requests have ended. Missing if the app need not wait for them. */
    readyAhead?: Promise<unknown>
  }
}

const REQUEST_MS = 60_000
/** Prefetched responses are used only within this time after the app's start. */
const AHEAD_MS = 60_000
const UPLOAD_MS = 6_000_000

const network = service('network', { fetch: (url: string, init: RequestInit) => fetch(url, init) })

function formFields(data: HttpOptions['data']): URLSearchParams {
  if (typeof data === 'string') return new URLSearchParams(data)
  const fields = new URLSearchParams()
  for (const [key, value] of Object.entries(data ?? {})) {
    if (value === undefined || value === null) continue
    fields.append(key, typeof value === 'object' ? JSON.stringify(value) : String(value))
  }
  return fields
}

async function send<Data>(
  url: string,
  init: RequestInit,
  read: (answer: Response) => Promise<Data>,
  timeout: number,
  ask = network.fetch,
) {
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), timeout)
  try {
    const answer = await ask(url, { ...init, signal: abort.signal })
    return { status: answer.status, data: await read(answer) }
  } catch (error) {
    throw new TransportFailure(`request:fail ${error instanceof Error ? error.message : error}`)
  } finally {
    clearTimeout(timer)
  }
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Returns the prefetched response for this address, and removes it. */
function takeAhead(address: string) {
  const answer = performance.now() < AHEAD_MS ? window.askedAhead?.[address] : undefined
  delete window.askedAhead?.[address]
  return answer
}

/** Sends a request. Resolves with any response, whatever its status. A body that is not JSON stays text. */
export async function http({
  url,
  method = 'GET',
  data,
  header = {},
  responseType = 'json',
  timeout = REQUEST_MS,
}: HttpOptions): Promise<HttpAnswer> {
  const verb = method.toUpperCase()
  let address = url
  let body: string | URLSearchParams | undefined
  if (verb === 'GET') {
    const query = formFields(data).toString()
    if (query) address += (url.includes('?') ? '&' : '?') + query
    const coming = takeAhead(address)
    const ahead = coming && (await Promise.race([coming, new Promise<void>((late) => setTimeout(late, timeout))]))
    if (ahead?.status === 200) return { status: 200, data: parsed(ahead.text) }
  } else if (data !== undefined) {
    const type = Object.entries(header).find(([name]) => name.toLowerCase() === 'content-type')?.[1] ?? ''
    body =
      type.includes('json') && typeof data !== 'string'
        ? JSON.stringify(data)
        : type.includes('json')
          ? (data as string)
          : formFields(data)
  }
  const read = async (answer: Response) => {
    noteServerTime(answer.headers.get('date'))
    if (responseType === 'arraybuffer') return answer.arrayBuffer()
    const text = await answer.text()
    return responseType === 'text' ? text : parsed(text)
  }
  return send(address, { method: verb, headers: header, body }, read, timeout)
}

export interface UploadOptions {
  url: string
  /** Address of a local file, as the pickers return it. */
  filePath: string
  name?: string
  formData?: Record<string, string | number>
  header?: Record<string, string>
  /** Name of the file. By default "upload" with the ending of its type, such as "upload.png". */
  fileName?: string
  timeout?: number
  /** Reports from 0 to 100 how much was sent. 100 does not mean that the server has accepted the file. */
  onProgress?: (percent: number) => void
}

/** Uploads with `XMLHttpRequest`, because `fetch` reports no progress. */
function sendWithProgress(
  url: string,
  body: FormData,
  header: Record<string, string>,
  timeout: number,
  onProgress: (percent: number) => void,
) {
  return new Promise<HttpAnswer<string>>((resolve, reject) => {
    const call = new XMLHttpRequest()
    call.open('POST', url)
    call.timeout = timeout
    for (const [name, value] of Object.entries(header)) call.setRequestHeader(name, value)
    call.upload.onprogress = ({ loaded, total }) => total && onProgress(Math.floor((loaded / total) * 100))
    call.onload = () => resolve({ status: call.status, data: call.responseText })
    call.onerror = call.onabort = call.ontimeout = ({ type }) => reject(new TransportFailure(`uploadFile:fail ${type}`))
    call.send(body)
  })
}

/** Uploads one file as multipart form data. The response's body stays text. */
export async function uploadFile({
  url,
  filePath,
  name = 'file',
  formData = {},
  header = {},
  fileName,
  timeout = UPLOAD_MS,
  onProgress,
}: UploadOptions): Promise<HttpAnswer<string>> {
  const body = new FormData()
  for (const [key, value] of Object.entries(formData)) body.append(key, String(value))
  let file: Blob
  try {
    file = await (await fetch(filePath)).blob()
  } catch {
    throw new TransportFailure('uploadFile:fail file not found')
  }
  body.append(name, file, fileName || `upload.${file.type.split('/')[1] || 'bin'}`)
  if (onProgress && !window.appShell?.network) return sendWithProgress(url, body, header, timeout, onProgress)
  return send(url, { method: 'POST', headers: header, body }, (answer) => answer.text(), timeout)
}

/** Makes `fetch` retry without the browser's cache: cached pictures may lack the CORS headers that reading needs. */
export const orAnew = (ask: typeof network.fetch) => (url: string, init: RequestInit) =>
  ask(url, init).catch(() => ask(url, { ...init, cache: 'reload' }))

/** Downloads a file. Returns its local address and media type. */
export async function downloadFile(url: string, headers: Record<string, string> = {}) {
  const { status, data } = await send(url, { headers }, (answer) => answer.blob(), REQUEST_MS, orAnew(network.fetch))
  return { status, filePath: URL.createObjectURL(data), type: data.type }
}
