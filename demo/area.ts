import type { Handler } from './core'
import type { Records, World } from './world'

/** What no call of the app gives, at `/demo/<name>`: the shop ships, time runs out, a bank shows its page. */
export interface Hook {
  about: string
  /** What `/demo/` asks for, with first values. They come as query or body. */
  fields?: Record<string, string>
  run: Handler
}

/** An area's share of the market: the default export of `demo/areas/<area>/index.ts`. */
export interface Area {
  /** Seeds of its own collections, run on first use. A seed may read the world, but changes nothing in it. */
  records?: { [Name in keyof Records]?: (world: World) => Records[Name] }
  /** First values of its platform settings. */
  settings?: Record<string, string>
  /** What happened before, told through the rules, so it may change anything. Runs for every world: keep it short. */
  history?: (world: World) => void
  /** Other ways for a world to start, named in the cookie `demo-state`. */
  states?: Record<string, { about: string; run: (world: World) => void }>
  hooks?: Record<string, Hook>
  /** Switches on `/demo/`, kept in the cookie `demo-<name>`. The phone's stand-ins read them with `knob(name)`. */
  knobs?: Record<string, { about: string; choices?: string[] }>
  /** Members worth signing in as. */
  accounts?: { mobile: string; about: string }[]
}

export const defineArea = (area: Area) => area
