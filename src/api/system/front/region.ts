import { get } from '@/api/call'

export interface Region {
  regionCode: string
  regionName: string
  /** 1 province, 2 city, 3 district, 4 town, 5 village committee, 6 natural village. */
  regionLevel: number
  parentCode?: string | number
}

/** Code and level of the parent region; both are empty to get the provinces. */
export type RegionParent = { parentCode: string; regionLevel: number | '' }

export const regionGetRegionByParentCode = get('v3/system/front/region/getRegionByParentCode')<RegionParent, Region[]>
