import { get } from '@/api/call'
import type { Amount, Id } from '@/utils/types'
import type { ZoneListing, ZoneQuestion } from './zoneRecords'

export interface PresaleInfo {
  /** 1 deposit first, 2 full payment. */
  type: Id
  presellPrice: Amount
  productPrice: Amount
  firstMoney?: Amount
  /** What the deposit counts for in the balance. */
  firstExpand?: Amount
  saleNum?: Amount
  startTime?: string
  endTime?: string
  remainStartTime?: string
  remainEndTime?: string
  deliverTime?: string
  /** Seconds. */
  distanceEndTime: number
  /** 1 before the start, 2 running, 3 over. */
  pre_run: number
}

/** As the backend sends it: whether it runs is found out on the phone. */
export interface PreSellDetail extends Omit<PresaleInfo, 'pre_run'> {
  productId?: Id | null
  buyLimit?: number
}

export const preSellDetail = get('v3/promotion/front/preSell/detail')<Record<string, unknown>, PreSellDetail>
export const preSellList = get('v3/promotion/front/preSell/list')<ZoneQuestion, ZoneListing | null>
