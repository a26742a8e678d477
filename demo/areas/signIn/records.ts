export interface SignActivity {
  signActivityId: number
  isOpen: boolean
  /** "YYYY-MM-DD", in order. */
  days: string[]
  integralPerSign: number
  continueNum: number
  bonusIntegral: number
  /** The days on which each member has signed in. */
  signed: Record<number, string[] | undefined>
}

declare module '../../world' {
  interface World {
    signActivity: SignActivity
  }
}
