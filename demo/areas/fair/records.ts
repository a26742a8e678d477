export interface Fair {
  id: number
  fairName: string
  /** Days of the lunar month on which the fair takes place, such as 初八. */
  lunarDates: string[]
  /** App id of the fair's own mini program; empty without one. */
  miniAppId: string
  visits: number
}

declare module '../../world' {
  interface World {
    fairs: Fair[]
  }
}
