export interface UsualActivity {
  usualId: number
  name: string
  picture: string
  /** HTML. */
  rule: string
  banners: { bannerImagePath: string; data: string; linkUrl: string }[]
  /** Areas that are listed although none of their shops takes part. */
  moreAreas: string[]
}

declare module '../../world' {
  interface World {
    /** Regional activities (助农专场). Their goods are the `activities` with the same `usualId`. */
    usualActivities: UsualActivity[]
  }
}
