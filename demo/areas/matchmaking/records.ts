import type * as Ly from '@/api/zozorazor/records'

/** A mall member's account in the matchmaking zone. */
export interface LyAccount {
  userId: number
  memberId: number
  mobile: string
  nickname: string
  regionName: string
  /** Registered by mobile, and the mall holds data that were not yet offered. */
  inheritPending: boolean
  verified: boolean
  profile: Ly.ProfileFields
  /** 0 not submitted, 1 in audit, 2 approved, 3 or 4 rejected, 5 returned for supplements. */
  profileStatus: number
  /** Of the states 3 to 5. */
  reason: string
  conditions: Ly.StoredCondition[]
  privacy: Partial<Ly.LyPrivacy>
  consents: Ly.Consent[]
  /** When data copies were asked for. */
  copies: string[]
}

type Own<Row> = Row & { memberId: number }

declare module '../../world' {
  interface World {
    lyAccounts: LyAccount[]
    /** Newest first; written by `writeMessage` alone. */
    lyMessages: Own<Ly.Message>[]
  }
}
