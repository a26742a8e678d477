import { get } from '@/api/call'
import type { Amount, Id } from '@/utils/types'
import type { ZoneListing, ZoneQuestion } from './zoneRecords'

/** The pin group that a goods takes part in. */
export interface PinGroupInfo {
  spellPrice?: Amount | null
  /** Members a group needs. */
  requiredNum: Amount
  /** For the member who opens a group; 0 when there is none. */
  leaderPrice?: Amount
  saleNum?: Amount
  /** 0 not started, 1 running. */
  state: Id
  startTime?: string
  /** Seconds. */
  distanceEndTime: number
}

export interface SpellDetail extends PinGroupInfo {
  spellId: Id
  goodsId: Id
  productId?: Id | null
  productPrice: Amount
  /** 1: whoever opens a group pays `leaderPrice`. */
  leaderIsPromotion?: number
  endTime?: string
  buyLimit?: number
}

/** A pin group that still lacks members. */
export interface SpellTeam {
  spellTeamId: Id
  memberList: { memberAvatar: string; memberName: string; isLeader?: number }[]
  leaderMemberName: string
  /** Of the whole activity. */
  joinedNum: number
  missingNum: number
  /** Seconds. */
  distanceEndTime: number
  isSelf?: boolean | number
}

export const spellDetail = get('v3/promotion/front/spell/detail')<Record<string, unknown>, SpellDetail>

export const spellTeamList = get('v3/promotion/front/spell/teamList')<
  { goodsId: Id; spellId: Id },
  { list: SpellTeam[] }
>

export const spellList = get('v3/promotion/front/spell/list')<ZoneQuestion | void, ZoneListing | null>
export const spellListStoreGoods = get('v3/promotion/front/spell/listStoreGoods')<ZoneQuestion, ZoneListing | null>
