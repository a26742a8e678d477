import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Socket } from 'socket.io'
import type { Call, Handler } from './core'
import type { Events, Records, World } from './world'

/** Simulates an event from outside the app, at `/demo/<name>`: a shop ships, time runs out, a bank shows its page. */
export interface Hook {
  about: string
  /** Input fields on `/demo/`, with default values. They arrive in the query or the body. */
  fields?: Record<string, string>
  run: Handler
}

/** How to open a page directly, for `/demo/` and for the checks that open every page. */
export interface Opening {
  /** A member's mobile number, or "guest". By default the demonstration member. */
  as?: string
  side?: 'seller'
  /** Query string of the page, without the "?". */
  query?: string | ((world: World, call: Call) => string)
  /** Starting states that the page needs, joined by ",". */
  state?: string
  /** Storage entries that an earlier page would have written. */
  stored?: (world: World, call: Call) => Record<string, unknown>
  /** Path of the page that this one redirects to. */
  leadsTo?: string
}

/** Result of a call, before an envelope function turns it into the response. */
export interface Outcome {
  state: number | string
  msg: string
  data: unknown
}

/** Declares an area of the market. It is the default export of `demo/areas/<area>/index.ts`. */
export interface Area {
  /** Functions that create the area's collections, called on first use. They must not change the world. */
  records?: { [Name in keyof Records]?: (world: World) => Records[Name] }
  /** Functions that create more rows for other areas' collections, such as `members`, `stores` or `goods`. */
  adds?: { [Name in keyof Records as Records[Name] extends unknown[] ? Name : never]?: (world: World) => Records[Name] }
  /** Initial values of platform settings. */
  settings?: Record<string, string>
  /** Creates past events by calling the rules, so it may change anything. Runs for every world: keep it short. */
  history?: (world: World) => void
  /** Handlers for events of any area, also for those that a `history` causes. */
  on?: { [Name in keyof Events]?: (world: World, subject: Events[Name], at: number) => void }
  /** Other starting states of a world, chosen by the cookie `demo-state` or by an opening. */
  states?: Record<string, { about: string; run: (world: World) => void }>
  hooks?: Record<string, Hook>
  /** Settings on `/demo/`, stored in the cookie `demo-<name>`. Files in `demo/phone/` read them with `knob(name)`. */
  knobs?: Record<string, { about: string; choices?: string[] }>
  /** Members to sign in as, listed on `/demo/`. */
  accounts?: { mobile: string; about: string }[]
  /** How to open each of the area's pages, by path. */
  openings?: Record<string, Opening>
  /** Other response formats, by the start of the route, such as "v3/workcore/". A string is sent as it is. */
  envelopes?: Record<string, (outcome: Outcome) => object | string>
  /** Handlers for paths that start with the key, such as "videos/". They read the body; `call.data` is the query. */
  serves?: Record<string, (call: Call, request: IncomingMessage, response: ServerResponse) => unknown>
  /** Handlers for new socket.io connections, by namespace ("/chat"). `socketsOf` returns a namespace's connections. */
  sockets?: Record<string, (socket: Socket, world: World) => void>
}

export const defineArea = (area: Area) => area
