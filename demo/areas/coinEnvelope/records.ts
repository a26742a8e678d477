export {}

declare module '../../world' {
  interface World {
    /** Who has opened the envelope of which activity. */
    coinClaims: { memberId: number; activityId: number }[]
  }
}
