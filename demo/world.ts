/**
 * What the demonstration backend knows; each area adds its collections in its `records.ts`.
 * Amounts are yuan as numbers (add them up with `cents`), times are "YYYY-MM-DD HH:mm:ss", ids are numbers, pictures
 * are addresses below "/img/".
 */
export interface World {
  /** Platform settings by name. */
  settings: Record<string, string>
  /** While the histories are told: an event is one of before the market opened. */
  isPast: boolean
  /** A fresh id, unique in this world. */
  newId: () => number
  /** A fresh order, pay or coupon number. */
  newSn: () => string
  /** Tells the areas that listen (`on`) what has happened; `at` in milliseconds, when it was not now. */
  announce: <Name extends keyof Events>(name: Name, subject: Events[Name], at?: number) => void
}

/** What can happen, and to what. An area adds the events that it announces in its `records.ts`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Events {}

/** The collections of all areas. */
export type Records = Omit<World, 'settings' | 'isPast' | 'newId' | 'newSn' | 'announce'>
