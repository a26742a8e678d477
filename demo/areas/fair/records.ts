export interface Fair {
  id: number
  fairName: string
  /** The lunar day names on which it is held. */
  lunarDates: string[]
  /** Of its own mini program; empty without one. */
  miniAppId: string
  visits: number
}

declare module '../../world' {
  interface World {
    fairs: Fair[]
  }
}
