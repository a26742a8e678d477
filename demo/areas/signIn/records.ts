export interface SignActivity {
  signActivityId: number
  isOpen: boolean
  /** Dates as "YYYY-MM-DD", in order. */
  days: string[]
  integralPerSign: number
  continueNum: number
  bonusIntegral: number
  /** Dates on which each member has signed in, by member id. */
  signed: Record<number, string[] | undefined>
}

declare module '../../world' {
  interface World {
    signActivity: SignActivity
  }
}
