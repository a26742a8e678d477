/*
 * Typed calls for renewing a shop: they list and delete renewal records, read the expiry time and
 * request a new renewal.
 */
import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface RenewRecord {
  renewId: Id
  gradeId: Id
  gradeName: string
  /** Price per year. */
  price: Amount
  /** Number of years. */
  duration: number
  payAmount: Amount
  endTime?: string | null
  paymentCode?: string | null
  paymentName?: string | null
  stateValue: string
}

export const mobileRenewList = get('v3/seller/seller/mobile/renew/list')<
  { current: number; pageSize: number },
  Listing<RenewRecord>
>

export const mobileRenewGetExpireTime = get('v3/seller/seller/mobile/renew/getExpireTime')<
  void,
  { storeExpireTime?: string | null }
>

export const mobileRenewDelRenew = post('v3/seller/seller/mobile/renew/delRenew')<{ renewId: Id }, null>

/**
 * The request names a grade and a `duration` but no price. The answer can be null, so check it
 * before reading `msg`.
 */
export const mobileRenewDoRenew = post('v3/seller/seller/mobile/renew/doRenew')<
  { duration: number; gradeId: Id },
  { msg?: string } | null
>
