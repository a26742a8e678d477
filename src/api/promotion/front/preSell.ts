import { get } from '@/api/call'
import type { Amount, Id } from '@/utils/types'
import type { ZoneListing, ZoneQuestion } from './zoneRecords'

export interface PresaleInfo {
  /** 1 deposit now and balance later, 2 full payment. */
  type: Id
  presellPrice: Amount
  productPrice: Amount
  firstMoney?: Amount
  /** Amount that the deposit takes off the price; it can be more than the deposit (定金膨胀). */
  firstExpand?: Amount
  saleNum?: Amount
  startTime?: string
  endTime?: string
  remainStartTime?: string
  remainEndTime?: string
  deliverTime?: string
  /** Seconds until the end. */
  distanceEndTime: number
  /** 1 before the start, 2 running, 3 over. */
  pre_run: number
}

/** Presale as the backend sends it. The app computes `pre_run` from the start and end times. */
export interface PreSellDetail extends Omit<PresaleInfo, 'pre_run'> {
  productId?: Id | null
  buyLimit?: number
}

export const preSellDetail = get('v3/promotion/front/preSell/detail')<Record<string, unknown>, PreSellDetail>
export const preSellList = get('v3/promotion/front/preSell/list')<ZoneQuestion, ZoneListing | null>
