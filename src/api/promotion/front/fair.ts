import { get, post } from '@/api/call'
import type { Id } from '@/utils/types'

export const fairToday = get('v3/promotion/front/fair/today')<
  { miniAppId: string },
  { fairDay?: boolean; fairName?: string; fairLunarDateName?: string } | null
>

/** Town market (墟). It has a mini program of its own if both `decoId` and `miniAppId` are set. */
export interface TownMarket {
  fairName: string
  decoId?: Id | null
  miniAppId?: string | null
  wxSourceId?: string | null
}

export interface MarketDay {
  fair?: { id: Id; fairName?: string | null; fairNameList?: string[] | null } | null
  fairNameList?: TownMarket[] | null
  /** Lunar days on which markets are held, such as "初三". */
  lunarDates?: string[] | null
}

export const fairGetDetail = get('v3/promotion/front/fair/getDetail')<
  { month: string; clickDate: string; fairName?: string },
  MarketDay | null
>

export const fairSaveVisitLog = post('v3/promotion/front/fair/saveVisitLog')<{ fairId: Id }>
