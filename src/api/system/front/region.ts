import { get } from '@/api/call'

export interface Region {
  regionCode: string
  regionName: string
  /** 1 province, 2 city, 3 district, 4 town, 5 committee, 6 village. */
  regionLevel: number
  parentCode?: string | number
}

/** The parent's code and level; both empty for the first level. */
export type RegionParent = { parentCode: string; regionLevel: number | '' }

export const regionGetRegionByParentCode = get('v3/system/front/region/getRegionByParentCode')<RegionParent, Region[]>
