import type { Tie } from '@/api/call'
import type { World } from './world'

export interface UploadedFile {
  name: string
  type: string
  bytes: Buffer
}

/** Unchecked request fields, for rules that several calls share and for routes without a typed call. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Fields = Record<string, any>

export interface Call<Data = Fields> {
  world: World
  /** Fields of the query and the body together. Query and form values are strings. */
  data: Data
  files: UploadedFile[]
  headers: Record<string, string | undefined>
  knobs: Knobs
  /** Returns the signed-in member, or refuses with 266 if the token is unknown. */
  member: () => World['members'][number]
  /** Returns the signed-in member, or undefined for a guest. */
  guest: () => World['members'][number] | undefined
  /** Returns the signed-in member's shop, or refuses with 267. Never trust a `storeId` that a seller sends. */
  seller: () => World['stores'][number]
}

/** The part of a call that most rules need. */
export type Ask = Pick<Call, 'world' | 'data'>

export interface Knobs {
  /** Milliseconds before each response. `everyday` means 0 to 400, fixed for each path. */
  delay: number | 'everyday'
  /** Every n-th response fails. In turn: state 500, cut off, not JSON. */
  fail: number
  /** Length of every list. */
  count?: number
  /** Every call succeeds with `data: null` and does nothing. */
  hollow?: boolean
  /** Empty lists are sent as null. */
  nulls?: boolean
  /** Starting states of the world, joined by ",". */
  state: string
  captcha: string
}

/** Returns the response's `data`, or `say(msg, data)`. A Buffer is sent as it is. */
export type Handler = (call: Call) => unknown
/** Handlers of routes that have no typed call, such as uploads: `export const untyped = { … } satisfies Routes`. */
export type Routes = Record<`${'GET' | 'POST' | 'PUT' | 'DELETE'} ${string}`, Handler>

type AsText<Value> = Value extends null | undefined
  ? undefined
  : Value extends string | number | boolean
    ? `${Value}`
    : string

/** Query and form values arrive as strings, and null is left out. JSON arrives as it was sent. */
type Arrived<Sent, Body> = Body extends 'json' ? Sent : { [Name in keyof Sent]: AsText<Sent[Name]> }
/** If a call may be sent without any fields, all its fields are optional. */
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

/** Thrown by a handler to return a failure. `state` is a string in services with text codes. */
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

/** A success with a `msg` that the app shows to the user. */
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

// `demo-count` repeats the rows of a list. Each round has other ids: larger by ROUND, or with "1_" in front.
const ROUND = 1e11

function repeated<Row>(row: Row, round: number): Row {
  if (!round || !row || typeof row !== 'object') return row
  const copy = Object.entries(row).map(([key, value]) => {
    if (/Id$/.test(key) && typeof value === 'number' && value > 0) return [key, value + round * ROUND]
    return /(Sn|Code)$/.test(key) && typeof value === 'string' && value ? [key, `${round}_${value}`] : [key, value]
  })
  return Object.fromEntries(copy) as Row
}

/** Returns an id as a string. The id of a repeated row becomes that of the original row. */
export const plainId = (id: unknown) => {
  const text = String(id).replace(/^\d+_/, '')
  return /^\d{12,16}$/.test(text) ? String(Number(text) % ROUND) : text
}
export const sameId = (a: unknown, b: unknown) => plainId(a) === plainId(b)

/** Returns a list without paging, in the length that `demo-count` sets. */
export function whole<Row>({ knobs }: Pick<Call, 'knobs'>, rows: Row[], from = 0, to = Infinity): Row[] {
  const total = rows.length ? (knobs.count ?? rows.length) : 0
  const length = Math.max(0, Math.min(to, total) - from)
  return Array.from({ length }, (_, at) =>
    repeated(rows[(from + at) % rows.length], Math.floor((from + at) / rows.length)),
  )
}

/** Returns one page of a list, by the `current` and `pageSize` of the call. */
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
/** Returns the milliseconds of a time that `timeText` has written. */
export const timeOf = (text: string) => Date.parse(text.replace(' ', 'T'))

/** Escapes a text for HTML. */
export const escaped = (text: string) =>
  text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;').replace(/"/g, '&quot;')
