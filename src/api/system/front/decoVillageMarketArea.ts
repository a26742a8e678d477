import { get } from '@/api/call'

/** Levels of areas from the province down; "area" is the district. */
export type AreaLevel = 'province' | 'city' | 'area' | 'town' | 'community' | 'village'
export type AreaNames = { [Level in AreaLevel as `${Level}Name`]?: string }
export type AreaCodes = { [Level in AreaLevel as `${Level}Code`]?: string }

export interface MarketArea extends AreaNames, AreaCodes {
  children?: MarketArea[] | null
}

export const decoVillageMarketAreaListChildren = get('v3/system/front/decoVillageMarketArea/listChildren')<
  Record<string, unknown>,
  MarketArea[] | null
>
