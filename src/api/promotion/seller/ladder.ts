/*
 * Manages a seller's ladder groups, where the number of buyers who join decides which price step
 * applies. `LadderTerms` is the common core: the detail joins it with the list row and display
 * texts, the body with the prices of the variants. Add and update send nested lists as JSON, while
 * publish, delete and invalidate need only the `groupId` of a row.
 */
import { get, post, postJson } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { ActivityFilter, ActivityGoods, ActivityRow, Label } from './activity'

export interface LadderRow extends ActivityRow {
  groupId: Id
  groupName: string
  goodsName: string
}

/** Up to three price steps, in yuan. If `discountType` is 2, in 折 (tenths of the price). Unused steps are empty. */
export type LadderPrices = Partial<Record<`ladderPrice${1 | 2 | 3}`, Amount | null>>

interface LadderTerms {
  groupName: string
  startTime: string
  endTime: string
  labelId: Id | null
  /** Number of hours after the activity's end in which buyers must pay the balance. */
  balanceTime: Amount
  buyLimitNum: Amount
  isRefundDeposit: number
  /** Meaning of the price steps: 1 prices, 2 discounts. */
  discountType: number
  /**
   * Holds only the number of members for each step. The prices are kept per variant in
   * `ladderPrice1` to `ladderPrice3`, so a step added or removed here must be changed there too.
   */
  ruleList: { joinGroupNum: Amount; ladderLevel: number }[]
}

/**
 * The name and the times come from both parents, so their types must stay identical in
 * `ActivityRow`, `LadderRow` and `LadderTerms`, or this no longer compiles.
 */
export interface LadderDetail extends LadderRow, LadderTerms {
  labelName: string
  buyLimitNumValue: string
  isRefundDepositValue: string
  discountTypeValue: string
  /**
   * A single item, not a list. The deposit belongs to the item here but to each variant in
   * `LadderBody`: an item with three variants and a deposit of 5 is saved as three entries with 5
   * each.
   */
  goodsInfo?: (ActivityGoods<LadderPrices> & { advanceDeposit: Amount }) | null
}

export interface LadderBody extends LadderTerms {
  groupId?: Id
  /**
   * For a variant of 100 yuan, a `ladderPrice1` of 8 means 8 yuan if `discountType` is 1, but 80
   * yuan if it is 2.
   */
  productList: (LadderPrices & { productId: Id; advanceDeposit: Amount })[]
}

export interface LadderMember {
  goodsName: string
  goodsImage: string
  memberName: string
  /** 102 deposit paid, 103 balance paid. */
  orderSubState: Id
  orderSubStateValue: string
  participateTime: string
  successTime?: string | null
}

type Named = { groupId: Id }

/**
 * The name filter is `fullName`, although the rows call the same thing `groupName`.
 */
export const ladderList = get('v3/promotion/seller/mobile/ladder/group/list')<
  ActivityFilter & { fullName?: string },
  Listing<LadderRow>
>
export const ladderDetail = get('v3/promotion/seller/mobile/ladder/group/detail')<Named, LadderDetail>
export const ladderLabelList = get('v3/promotion/seller/mobile/ladder/group/labelList')<void, Label[]>
export const ladderTeamList = get('v3/promotion/seller/mobile/ladder/group/teamList')<
  Named & { current: number; state?: number },
  Listing<LadderMember>
>
export const ladderAdd = postJson('v3/promotion/seller/mobile/ladder/group/add')<LadderBody>
export const ladderUpdate = postJson('v3/promotion/seller/mobile/ladder/group/update')<LadderBody>
export const ladderPublish = post('v3/promotion/seller/mobile/ladder/group/publish')<Named>
export const ladderDel = post('v3/promotion/seller/mobile/ladder/group/del')<Named>
export const ladderInvalid = post('v3/promotion/seller/mobile/ladder/group/invalid')<Named>
