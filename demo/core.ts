import type { World } from './world'

export interface UploadedFile {
  name: string
  type: string
  bytes: Buffer
}

export interface Call {
  world: World
  /** Query and body fields together; form fields arrive as texts. */
  data: Record<string, any>
  files: UploadedFile[]
  headers: Record<string, string | undefined>
  knobs: Knobs
  /** The signed-in member; answers 266 when the token is unknown. */
  member: () => World['members'][number]
  /** The signed-in member, if there is one. */
  guest: () => World['members'][number] | undefined
}

export interface Knobs {
  /** Milliseconds before each answer. */
  delay: number
  /** Every n-th answer fails: refused, cut off, no JSON, in turn. */
  fail: number
  /** Length of every list. */
  count?: number
  /** Name of the state the world starts in. */
  state: string
  captcha: string
}

export type Handler = (call: Call) => unknown
/** "GET cart/cartNum": handler, with the path as it follows the service and audience. */
export type Routes = Record<string, Handler>

/** Thrown by a handler that answers anything but 200. */
export class Refusal {
  constructor(
    readonly state: number,
    readonly msg: string,
    readonly data: unknown = null,
  ) {}
}

export function refuse(state: number, msg: string, data?: unknown): never {
  throw new Refusal(state, msg, data)
}

/** One page of a list, as the caller's `current` and `pageSize` ask for it. */
export function paged<Row>({ data, knobs }: Call, rows: Row[]) {
  const current = Math.max(1, Number(data.current) || 1)
  const pageSize = Math.max(1, Number(data.pageSize) || 10)
  const total = knobs.count ?? rows.length
  const from = (current - 1) * pageSize
  const length = Math.max(0, Math.min(pageSize, total - from))
  const list = Array.from({ length: rows.length ? length : 0 }, (_, at) => rows[(from + at) % rows.length])
  return { list, pagination: { current, pageSize, total: rows.length ? total : 0 } }
}

/** Ids come as numbers or texts. */
export const sameId = (a: unknown, b: unknown) => String(a) === String(b)
export const ids = (text: unknown) => String(text ?? '').split(',').filter(Boolean)

export const cents = (amount: number | string) => Math.round(Number(amount) * 100)
export const yuan = (amount: number) => (amount / 100).toFixed(2)

const two = (n: number) => String(n).padStart(2, '0')
/** "YYYY-MM-DD HH:mm:ss" */
export const timeText = (date: Date | number = Date.now()) => {
  const d = new Date(date)
  return `${d.getFullYear()}-${two(d.getMonth() + 1)}-${two(d.getDate())} ${two(d.getHours())}:${two(d.getMinutes())}:${two(d.getSeconds())}`
}
