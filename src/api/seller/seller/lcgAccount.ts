import { get } from '@/api/call'
import type { Id } from '@/utils/types'

/** The shop's account at the bank's depository. */
export interface LcgAccount {
  /** 0 in order, 6 refused. */
  userSts?: Id | null
  /** 1 while the approval is still to be announced. */
  popState?: Id
}

export const lcgAccountGetAccountDetail = get('v3/seller/seller/lcgAccount/getAccountDetail')<
  { storeId: Id },
  LcgAccount
>

export const lcgAccountSavePopState = get('v3/seller/seller/lcgAccount/savePopState')<{ storeId: Id; state: 0 }, null>
