import type * as Ly from '@/api/zozorazor/records'

/** A mall member's account in the matchmaking zone. */
export interface LyAccount {
  userId: number
  memberId: number
  mobile: string
  nickname: string
  regionName: string
  /** Registered by mobile number, but not yet asked which data of the mall to take over. */
  inheritPending: boolean
  verified: boolean
  profile: Ly.ProfileFields
  /** 0 not submitted, 1 in audit, 2 approved, 3 or 4 rejected, 5 returned for supplements. */
  profileStatus: number
  /** Why the profile was rejected or returned. */
  reason: string
  conditions: Ly.StoredCondition[]
  privacy: Partial<Ly.LyPrivacy>
  consents: Ly.Consent[]
  /** Times at which a data copy was requested. */
  copies: string[]
}

type Own<Row> = Row & { memberId: number }

declare module '../../world' {
  interface World {
    lyAccounts: LyAccount[]
    /** Newest first. Only `writeMessage` adds messages. */
    lyMessages: Own<Ly.Message>[]
  }
}
