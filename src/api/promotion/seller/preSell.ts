/*
 * Manages a seller's presales, paid either in full or as a deposit with a later balance.
 * `PresellTerms` is shared by the detail and the body, while the prices belong to the variants
 * inside `goodsList`. The rows of the list supply the `presellId` that the detail, publish, delete
 * and invalidate calls need.
 */
import { get, post, postJson } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { ActivityFilter, ActivityGoods, ActivityRow } from './activity'

export interface PresellRow extends ActivityRow {
  presellId: Id
  presellName: string
}

/**
 * With a price of 100, a deposit of 10 and a `firstExpand` of 20, the balance is 80, so the buyer
 * pays 90 in all.
 */
export interface PresellPrices {
  presellPrice: Amount
  firstMoney: Amount
  /** Amount that the deposit takes off the price; it can be more than the deposit (定金膨胀). */
  firstExpand: Amount
  presellStock: Amount
}

interface PresellTerms {
  presellName: string
  presellLabelId: Id
  /** 1 deposit now and balance later, 2 full payment. */
  type: number
  startTime: string
  endTime: string
  /**
   * The balance times are required strings even for `type` 2, which has no balance to pay.
   */
  remainStartTime: string
  remainEndTime: string
  deliverTime: string
  buyLimit: Amount | null
}

export interface PresellDetail extends PresellRow, PresellTerms {
  presellLabelName: string
  buyLimitValue: Amount
  /**
   * An array when read but a string when saved, so an editor must serialize it again.
   */
  goodsList?: ActivityGoods<PresellPrices>[] | null
}

/** `goodsList` is a JSON string. */
export type PresellBody = PresellTerms & { presellId?: Id; goodsList: string }

type Named = { presellId: Id }

export const preSellList = get('v3/promotion/seller/mobile/preSell/list')<
  ActivityFilter & { presellName?: string; type?: number },
  Listing<PresellRow>
>
export const sellerPreSellDetail = get('v3/promotion/seller/mobile/preSell/detail')<Named, PresellDetail>
export const preSellLabelList = get('v3/promotion/seller/mobile/preSell/labelList')<
  { pageSize: number },
  { presellLabelId: Id; presellLabelName: string }[]
>
/**
 * The goods are encoded twice: `goodsList` is already JSON text when the whole body is turned into
 * JSON.
 */
export const preSellAdd = postJson('v3/promotion/seller/mobile/preSell/add')<PresellBody>
export const preSellUpdate = postJson('v3/promotion/seller/mobile/preSell/update')<PresellBody>
export const preSellPublish = post('v3/promotion/seller/mobile/preSell/publish')<Named>
export const preSellDel = post('v3/promotion/seller/mobile/preSell/del')<Named>
export const preSellInvalid = post('v3/promotion/seller/mobile/preSell/invalid')<Named>
