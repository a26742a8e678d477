import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount } from '@/utils/types'

export interface BalanceChange {
  /** Kind of change, 1 to 12: see `KINDS` in features/wallet/rules.ts. */
  type: number
  /** 1 income; else an expense. */
  state: number
  /** Never negative. `state` has the direction. */
  changeValue: Amount
  freezeValue?: Amount
  description: string
  createTime: string
  expireTime?: string | null
}

/** `state`: 0 all, 1 income, 2 expenses. */
export const balanceLogList = get('v3/member/front/balanceLog/list')<Paging & { state: number }, Listing<BalanceChange>>
