/**
 * The data of the demonstration backend. Each area adds its collections in its `records.ts`.
 * Amounts are yuan as numbers (add them up with `cents`), times are "YYYY-MM-DD HH:mm:ss", ids are numbers, pictures
 * are addresses below "/img/".
 */
export interface World {
  /** Platform settings by name. */
  settings: Record<string, string>
  /** True while `history` functions create past events, so that areas can ignore these. */
  isPast: boolean
  /** Returns a new id, unique in this world. */
  newId: () => number
  /** Returns a new number for an order, payment or coupon. */
  newSn: () => string
  /** Runs the areas' `on` handlers for an event. `at` is its time in milliseconds, by default now. */
  announce: <Name extends keyof Events>(name: Name, subject: Events[Name], at?: number) => void
}

/** Events, each with the type of its subject. An area adds the events that it announces in its `records.ts`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Events {}

/** The collections of all areas. */
export type Records = Omit<World, 'settings' | 'isPast' | 'newId' | 'newSn' | 'announce'>
