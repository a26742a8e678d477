import { get } from '@/api/call'
import type { Amount, Id } from '@/utils/types'
import type { ZoneListing, ZoneQuestion } from './zoneRecords'

export interface LadderGroupInfo {
  advanceDeposit: Amount
  currentPrice: Amount
  /** Ordinary price. `currentPrice` falls in steps as more buyers join (阶梯团). */
  productPrice: Amount
  /** Number of the price step that is reached; 0 for none. */
  currentLadderLevel: number
  ruleList?: { ladderLevel: number; ladderPrice: Amount; joinGroupNum: number }[]
  startTime?: string
  /** Seconds until the end; 0 once the activity has ended. */
  distanceEndTime: number
  /** 1 not started, 2 running, 3 ended. */
  ladder_run: number
}

export interface LadderDetail extends Omit<LadderGroupInfo, 'ladder_run'> {
  productId?: Id | null
  endTime?: string
  joinedNum: number
  buyLimitNum?: number
}

export const ladderGroupDetail = get('v3/promotion/front/ladder/group/detail')<Record<string, unknown>, LadderDetail>
export const ladderGroupList = get('v3/promotion/front/ladder/group/list')<ZoneQuestion | void, ZoneListing | null>
