export interface UsualActivity {
  usualId: number
  name: string
  picture: string
  /** HTML. */
  rule: string
  banners: { bannerImagePath: string; data: string; linkUrl: string }[]
  /** Areas that take part although no shop of theirs has joined. */
  moreAreas: string[]
}

declare module '../../world' {
  interface World {
    /** Their goods are the `activities` with their `usualId`. */
    usualActivities: UsualActivity[]
  }
}
