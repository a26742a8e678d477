export {}

declare module '../../world' {
  interface World {
    /** Members who have opened the coin envelope of an activity. */
    coinClaims: { memberId: number; activityId: number }[]
  }
}
