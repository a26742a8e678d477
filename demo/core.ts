import type { Tie } from '@/api/call'
import type { World } from './world'

export interface UploadedFile {
  name: string
  type: string
  bytes: Buffer
}

/** What a rule finds that serves several calls, or a route without a typed call: whatever came, unchecked. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Fields = Record<string, any>

export interface Call<Data = Fields> {
  world: World
  /** Query and body fields together; form fields arrive as texts. */
  data: Data
  files: UploadedFile[]
  headers: Record<string, string | undefined>
  knobs: Knobs
  /** The signed-in member; answers 266 when the token is unknown. */
  member: () => World['members'][number]
  /** The signed-in member, if there is one. */
  guest: () => World['members'][number] | undefined
  /** The signed-in member's shop; answers 267 without one. Never trust a `storeId` that a seller sends. */
  seller: () => World['stores'][number]
}

/** What rules need of a call. */
export type Ask = Pick<Call, 'world' | 'data'>

export interface Knobs {
  /** Milliseconds before each answer; `everyday` is 0 to 400, for each call its own. */
  delay: number | 'everyday'
  /** Every n-th answer fails: refused, cut off, no JSON, in turn. */
  fail: number
  /** Length of every list. */
  count?: number
  /** Every answer succeeds with `data: null`, and nothing is done. */
  hollow?: boolean
  /** An empty list is written as null. */
  nulls?: boolean
  /** Name of the state the world starts in. */
  state: string
  captcha: string
}

/** Gives the answer's `data`, or `say(msg, data)`; Buffers are sent as they are. */
export type Handler = (call: Call) => unknown
/** Handlers of routes that have no typed call, such as uploads: `export const untyped = { … } satisfies Routes`. */
export type Routes = Record<`${'GET' | 'POST' | 'PUT' | 'DELETE'} ${string}`, Handler>

type AsText<Value> = Value extends null | undefined
  ? undefined
  : Value extends string | number | boolean
    ? `${Value}`
    : string

/** In an address or a form every value is a text, and null is left out. JSON arrives as it was sent. */
type Arrived<Sent, Body> = Body extends 'json' ? Sent : { [Name in keyof Sent]: AsText<Sent[Name]> }
/** A call that may send nothing leaves every field open. */
type FieldsOf<Sent> = [Sent] extends [void] ? object : void extends Sent ? Partial<Exclude<Sent, void>> : Sent

/** A handler may return nothing where the call's `data` may be null. */
type Given<Data> = Data | Said<Data> | (null extends Data ? void : never)
type Result<Got> = Got extends ArrayBuffer ? Buffer : Got extends { data: infer Data } ? Given<Data> : never

type RouteOf<Declared> = Declared extends (sent: never) => Tie<infer Route, 'form' | 'json'>
  ? string extends Route
    ? never
    : Route
  : never

type HandlerOf<Declared> = Declared extends (sent: infer Sent) => Promise<infer Got> & Tie<string, infer Body>
  ? (call: Call<Arrived<FieldsOf<Sent>, Body>>) => Result<Got> | Promise<Result<Got>>
  : never

/**
 * One handler for each call of a file of `src/api/`, under the call's method and path:
 * `export default { 'GET v3/promotion/front/coupon/list': (call) => … } satisfies Answers<typeof calls>`.
 */
export type Answers<Calls> = { [Name in keyof Calls as RouteOf<Calls[Name]>]: HandlerOf<Calls[Name]> }

/** Thrown by a handler that answers anything but 200; some services have texts for codes. */
export class Refusal {
  constructor(
    readonly state: number | string,
    readonly msg: string,
    readonly data: unknown = null,
  ) {}
}

export function refuse(state: number | string, msg: string, data?: unknown): never {
  throw new Refusal(state, msg, data)
}

/** A successful answer whose `msg` is shown to the user. */
export class Said<Data = unknown> {
  constructor(
    readonly msg: string,
    readonly data: Data,
  ) {}
}
export function say(msg: string): Said<null>
export function say<Data>(msg: string, data: Data): Said<Data>
export function say(msg: string, data: unknown = null) {
  return new Said(msg, data)
}

// A list made longer by `demo-count` repeats its rows under ids of their own: this far apart, or with the round in front.
const ROUND = 1e11

function repeated<Row>(row: Row, round: number): Row {
  if (!round || !row || typeof row !== 'object') return row
  const copy = Object.entries(row).map(([key, value]) => {
    if (/Id$/.test(key) && typeof value === 'number' && value > 0) return [key, value + round * ROUND]
    return /(Sn|Code)$/.test(key) && typeof value === 'string' && value ? [key, `${round}_${value}`] : [key, value]
  })
  return Object.fromEntries(copy) as Row
}

/** Ids come as numbers or texts; a repeated row is the one it repeats. */
export const plainId = (id: unknown) => {
  const text = String(id).replace(/^\d+_/, '')
  return /^\d{12,16}$/.test(text) ? String(Number(text) % ROUND) : text
}
export const sameId = (a: unknown, b: unknown) => plainId(a) === plainId(b)

/** A list that is answered whole. */
export function whole<Row>({ knobs }: Pick<Call, 'knobs'>, rows: Row[], from = 0, to = Infinity): Row[] {
  const total = rows.length ? (knobs.count ?? rows.length) : 0
  const length = Math.max(0, Math.min(to, total) - from)
  return Array.from({ length }, (_, at) =>
    repeated(rows[(from + at) % rows.length], Math.floor((from + at) / rows.length)),
  )
}

/** One page of a list, as the caller's `current` and `pageSize` ask for it. */
export function paged<Row>(call: Pick<Call, 'data' | 'knobs'>, rows: Row[]) {
  const current = Math.max(1, Number(call.data.current) || 1)
  const pageSize = Math.max(1, Number(call.data.pageSize) || 10)
  const total = rows.length ? (call.knobs.count ?? rows.length) : 0
  return {
    list: whole(call, rows, (current - 1) * pageSize, current * pageSize),
    pagination: { current, pageSize, total },
  }
}

export const ids = (text: unknown) =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)

export const cents = (amount: number | string) => Math.round(Number(amount) * 100)
export const yuan = (amount: number) => (amount / 100).toFixed(2)

export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

const two = (n: number) => String(n).padStart(2, '0')
/** "YYYY-MM-DD HH:mm:ss" */
export const timeText = (date: Date | number = Date.now()) => {
  const d = new Date(date)
  return `${d.getFullYear()}-${two(d.getMonth() + 1)}-${two(d.getDate())} ${two(d.getHours())}:${two(d.getMinutes())}:${two(d.getSeconds())}`
}
/** The moment that `timeText` wrote down. */
export const timeOf = (text: string) => Date.parse(text.replace(' ', 'T'))

/** As text in HTML. */
export const escaped = (text: string) =>
  text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;').replace(/"/g, '&quot;')
