/*
 * Manages a seller's pin groups and shows the teams that buyers form in them. Two ids are in play:
 * `spellId` names the activity and serves its detail, publish, delete and invalidate calls, while
 * `spellTeamId` names one team within it. `SpellTerms` is shared by the detail and the body, and
 * the prices sit on the variants in `goodsList`.
 */
import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { ActivityFilter, ActivityGoods, ActivityRow } from './activity'

export interface SpellRow extends ActivityRow {
  spellId: Id
  spellName: string
}

export interface SpellPrices {
  spellStock: Amount
  spellPrice: Amount
  /**
   * Price for the member who opens a group; whether it applies is set for the whole activity by
   * `leaderIsPromotion`.
   */
  leaderPrice: Amount
}

export interface SpellTerms {
  spellName: string
  startTime: string
  endTime: string
  spellLabelId: Id
  requiredNum: Amount
  /** Hours in which a new group must find all its members. */
  cycle: Amount
  buyLimit: Amount
  isSimulateGroup: number
  leaderIsPromotion: number
}

export interface SpellDetail extends SpellRow, SpellTerms {
  spellLabelName: string
  isSimulateGroupValue: string
  leaderIsPromotionValue: string
  /**
   * Comes as an array and may be null, whereas `SpellBody` wants a string, so a loaded detail
   * cannot be posted as it is.
   */
  goodsList?: ActivityGoods<SpellPrices>[] | null
}

/** `goodsList` is a JSON string. */
export type SpellBody = SpellTerms & { spellId?: Id; goodsList: string }

export interface SpellTeam {
  spellTeamId: Id
  spellName: string
  /** 1 forming, 2 complete, 3 failed. */
  state: Id
  stateValue: string
  goodsName: string
  goodsImage: string
  paidGoodsNum: number
  memberList?: {
    memberAvatar: string
    memberName: string
    /**
     * Can be a boolean or a number, so test whether it is truthy; a comparison with `true` would
     * miss 1.
     */
    isLeader: boolean | number
    orderStateValue: string
    spellPrice: Amount
    orderAmount: Amount
    orderSn: string
  }[]
}

type Named = { spellId: Id }

export const sellerSpellList = get('v3/promotion/seller/mobile/spell/list')<
  ActivityFilter & { spellName?: string },
  Listing<SpellRow>
>
export const sellerSpellDetail = get('v3/promotion/seller/mobile/spell/detail')<Named, SpellDetail>
export const spellLabelList = get('v3/promotion/seller/mobile/spell/labelList')<
  { pageSize: number },
  { spellLabelId: Id; spellLabelName: string }[]
>
/**
 * Uses `post` where presales and ladder groups use `postJson`; the nested goods still fit because
 * they are serialized into one string beforehand.
 */
export const spellAdd = post('v3/promotion/seller/mobile/spell/add')<SpellBody>
export const spellUpdate = post('v3/promotion/seller/mobile/spell/update')<SpellBody>
// No typo: the next four paths are sent with two slashes.
export const spellPublish = post('v3/promotion//seller/mobile/spell/publish')<Named>
export const spellDel = post('v3/promotion//seller/mobile/spell/del')<Named>
export const spellInvalid = post('v3/promotion//seller/mobile/spell/invalid')<Named>
/**
 * Acts on a single team, so it needs `spellTeamId`. Both ids have the type `Id`, so the compiler
 * does not catch a `spellId` value passed here.
 */
export const spellSimulateGroup = post('v3/promotion//seller/mobile/spell/simulateGroup')<{ spellTeamId: Id }>
export const listSpellTeam = get('v3/promotion/seller/mobile/spell/order/listSpellTeam')<
  { current: number },
  Listing<SpellTeam>
>
/**
 * Asks for one team, yet the answer is a list that may be missing or empty, so check before taking
 * its first entry.
 */
export const spellOrderSpellList = get('v3/promotion/seller/mobile/spell/order/spellList')<
  { spellTeamId: Id },
  { list?: SpellTeam[] }
>
