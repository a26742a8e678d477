import { get } from '@/api/call'
import type { Amount, Id } from '@/utils/types'
import type { ZoneListing, ZoneQuestion } from './zoneRecords'

/** Group buying (拼团, "pin group" in the code): members who form a group pay a lower price for the goods. */
export interface PinGroupInfo {
  spellPrice?: Amount | null
  /** Number of members that a group needs. */
  requiredNum: Amount
  /** Price for the member who opens a group; 0 if there is no special price. */
  leaderPrice?: Amount
  saleNum?: Amount
  /** 0 not started, 1 running. */
  state: Id
  startTime?: string
  /** Seconds until the end. */
  distanceEndTime: number
}

export interface SpellDetail extends PinGroupInfo {
  spellId: Id
  goodsId: Id
  productId?: Id | null
  productPrice: Amount
  /** 1: the member who opens a group pays `leaderPrice`. */
  leaderIsPromotion?: number
  endTime?: string
  buyLimit?: number
}

/** Pin group (拼团) that still needs members. */
export interface SpellTeam {
  spellTeamId: Id
  memberList: { memberAvatar: string; memberName: string; isLeader?: number }[]
  leaderMemberName: string
  /** Number of members in all groups of the activity. */
  joinedNum: number
  missingNum: number
  /** Seconds until this group closes. */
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
