import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Socket } from 'socket.io'
import type { Call, Handler } from './core'
import type { Events, Records, World } from './world'

/** What no call of the app gives, at `/demo/<name>`: the shop ships, time runs out, a bank shows its page. */
export interface Hook {
  about: string
  /** What `/demo/` asks for, with first values. They come as query or body. */
  fields?: Record<string, string>
  run: Handler
}

/** How a page is opened by itself: from `/demo/`, and by the checks that open every page. */
export interface Opening {
  /** A member's mobile, or "guest"; the demonstration member when left out. */
  as?: string
  side?: 'seller'
  /** As it stands in the address, behind the "?". */
  query?: string | ((world: World, call: Call) => string)
  /** Starting states that the page needs, joined by ",". */
  state?: string
  /** What the page before it would have left in the phone's storage. */
  stored?: (world: World, call: Call) => Record<string, unknown>
  /** Where a page ends that only passes the visitor on. */
  leadsTo?: string
}

/** What came of a call, before it is put into an envelope. */
export interface Outcome {
  state: number | string
  msg: string
  data: unknown
}

/** An area's share of the market: the default export of `demo/areas/<area>/index.ts`. */
export interface Area {
  /** Seeds of its own collections, run on first use. A seed may read the world, but changes nothing in it. */
  records?: { [Name in keyof Records]?: (world: World) => Records[Name] }
  /** Seeds of further rows for the collections of other areas, such as `members`, `stores` or `goods`. */
  adds?: { [Name in keyof Records as Records[Name] extends unknown[] ? Name : never]?: (world: World) => Records[Name] }
  /** First values of its platform settings. */
  settings?: Record<string, string>
  /** What happened before, told through the rules, so it may change anything. Runs for every world: keep it short. */
  history?: (world: World) => void
  /** What it does when any area announces an event, also during a history. */
  on?: { [Name in keyof Events]?: (world: World, subject: Events[Name], at: number) => void }
  /** Other ways for a world to start, named in the cookie `demo-state` or by an opening. */
  states?: Record<string, { about: string; run: (world: World) => void }>
  hooks?: Record<string, Hook>
  /** Switches on `/demo/`, kept in the cookie `demo-<name>`. The phone's stand-ins read them with `knob(name)`. */
  knobs?: Record<string, { about: string; choices?: string[] }>
  /** Members worth signing in as. */
  accounts?: { mobile: string; about: string }[]
  /** One for each of its pages, by path. */
  openings?: Record<string, Opening>
  /** Another envelope for the routes that begin so, such as "v3/workcore/". A text is sent as it is. */
  envelopes?: Record<string, (outcome: Outcome) => object | string>
  /** Paths that begin so, such as "videos/", are answered by hand. The body is unread; `call.data` is the query. */
  serves?: Record<string, (call: Call, request: IncomingMessage, response: ServerResponse) => unknown>
  /** Greets each connection to a socket.io namespace, such as "/chat". `socketsOf` finds the others of its world. */
  sockets?: Record<string, (socket: Socket, world: World) => void>
}

export const defineArea = (area: Area) => area
