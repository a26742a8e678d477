/*
 * Fetches pairs of id and amount without parameters; the answer can be null.
 */
import { get } from '@/api/call'
import type { Amount, Id } from '@/utils/types'

export interface FreePayLimit {
  id: Id
  amount: Amount
}

export const freePayList = get('v3/system/front/freePay/list')<void, FreePayLimit[] | null>
